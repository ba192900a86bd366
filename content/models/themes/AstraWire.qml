import Orvanta

// The same pink as everywhere: what the wire holds on to.
TileStyle {
    cover: "#ff9ec4"
    coverHeight: 14
    body: "#ff6f9f"
    depths: "#c94f8a"
    stones: "#ffd0e2"
    stoneShare: 1
}
