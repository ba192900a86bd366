import Orvanta

// Climbable walls, which are yellow in all themes.
TileStyle {
    cover: "#ffe27a"
    coverHeight: 14
    body: "#ffb84a"
    depths: "#d98a3a"
    stones: "#fff0b0"
    stoneShare: 1
}
