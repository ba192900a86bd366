VARYING vec2 corner;

void MAIN() {
    POSITION = MODELVIEWPROJECTION_MATRIX * vec4(VERTEX, 1.0);
    corner = VERTEX.xy / 50.0;
}
