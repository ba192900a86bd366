import Orvanta

// The same pink as everywhere, grown over with blossoms: what the wire holds on to.
TileStyle {
    cover: "#ffd3e2"
    coverHeight: 22
    body: "#ff6f9f"
    depths: "#c94f8a"
    stones: "#ffa6c4"
    stoneShare: 0.6
}
