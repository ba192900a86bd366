import Orvanta

// Climbable walls, which are yellow in all themes.
TileStyle {
    cover: "#fff0a8"
    coverHeight: 14
    body: "#ffbe45"
    depths: "#cc7a3f"
    stones: "#fff3c0"
    stoneShare: 1
}
