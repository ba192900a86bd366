import Orvanta

// The same yellow as everywhere: a wall with steps in every tile.
TileStyle {
    cover: "#fff0a8"
    coverHeight: 14
    body: "#ffbe45"
    depths: "#cc7a3f"
    stones: "#fff3c0"
    stoneShare: 1
}
