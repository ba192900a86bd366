import Orvanta

TileStyle {
    cover: "#ff8f5e"
    coverHeight: 24
    body: "#5fb5a6"
    depths: "#2f6f8a"
    stones: "#a6e0c4"
    stoneShare: 0.35
}
