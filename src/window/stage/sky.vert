VARYING float height;

void MAIN() {
    POSITION = vec4(VERTEX.xy / 50.0, 0.99999, 1.0);
    height = VERTEX.y / 100.0 + 0.5;
}
