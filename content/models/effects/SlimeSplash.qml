import Orvanta.Models

// Somebody has stepped into it.
Splash {
    tint: "#6fc41c"
    shine: "#f0ffc4"
}
