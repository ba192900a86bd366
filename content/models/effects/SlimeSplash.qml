import Orvanta.Models

// Slime that splashes up.
Splash {
    tint: "#6fc41c"
    shine: "#f0ffc4"
}
