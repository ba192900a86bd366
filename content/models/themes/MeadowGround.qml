import Orvanta

TileStyle {
    cover: "#86dc5a"
    body: "#e9b070"
    depths: "#a9627f"
    stones: "#f6cb8e"
}
