import Orvanta

// Bars for the wire, which are pink in all themes.
TileStyle {
    cover: "#ff9ec4"
    coverHeight: 14
    body: "#ff6f9f"
    depths: "#c94f8a"
    stones: "#ffd0e2"
    stoneShare: 1
}
