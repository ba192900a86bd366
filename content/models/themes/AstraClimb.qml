import Orvanta

// The same yellow as everywhere: a wall with steps in every tile.
TileStyle {
    cover: "#ffe27a"
    coverHeight: 14
    body: "#ffb84a"
    depths: "#d98a3a"
    stones: "#fff0b0"
    stoneShare: 1
}
