import Orvanta

// Bars for the wire, which are pink in all themes. These are overgrown with blossoms.
TileStyle {
    cover: "#ffd3e2"
    coverHeight: 22
    body: "#ff6f9f"
    depths: "#c94f8a"
    stones: "#ffa6c4"
    stoneShare: 0.6
}
