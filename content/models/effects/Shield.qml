import Orvanta
import Orvanta.Models

Toy {
    id: shield
    Bubble { age: shield.age; tint: "#3fa9ff" }
}
