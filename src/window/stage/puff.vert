VARYING vec2 corner;
VARYING vec4 paint;
VARYING float opacity;

void MAIN() {
    vec4 place = VIEW_MATRIX * MODEL_MATRIX * vec4(VERTEX, 1.0);
    place.xy += NORMAL.xy;
    POSITION = PROJECTION_MATRIX * place;
    corner = sign(NORMAL.xy);
    paint = COLOR;
    opacity = NORMAL.z;
}
