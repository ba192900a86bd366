VARYING vec2 corner;

void MAIN() {
    corner = VERTEX.xy / 50.0;
    POSITION = MODELVIEWPROJECTION_MATRIX * vec4(VERTEX, 1.0);
}
