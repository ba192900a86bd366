VARYING vec3 worldNormal;
VARYING vec3 worldPlace;
VARYING vec4 paint;

void MAIN() {
    // The skin around a shape, blown up: what is seen of it is a line.
    float line = step(COLOR.a, 0.25);
    vec3 place = VERTEX + NORMAL * (line * lineWidth);
    POSITION = MODELVIEWPROJECTION_MATRIX * vec4(place, 1.0);
    worldPlace = (MODEL_MATRIX * vec4(place, 1.0)).xyz;
    worldNormal = NORMAL_MATRIX * NORMAL;
    paint = COLOR;
}
