import Orvanta

TileStyle {
    cover: "#59d6e6"
    coverHeight: 16
    body: "#8b8fe0"
    depths: "#5a4fa8"
    stones: "#b3b8ff"
}
