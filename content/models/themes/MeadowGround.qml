import Orvanta

TileStyle {
    cover: "#76cc58"
    body: "#e8ad72"
    depths: "#a9627f"
    stones: "#f6cb8e"
}
