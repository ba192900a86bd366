VARYING float height;

void MAIN() {
    // Covers the whole screen, just before the farthest depth.
    POSITION = vec4(VERTEX.xy / 50.0, 0.99999, 1.0);
    height = VERTEX.y / 100.0 + 0.5;
}
