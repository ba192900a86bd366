VARYING vec2 corner;
VARYING vec4 paint;
VARYING float opacity;

void MAIN() {
    // All four vertices are at the middle of the particle. Their normals contain where to move them, so that the
    // particle faces the camera, and its opacity as z.
    vec4 viewPosition = VIEW_MATRIX * MODEL_MATRIX * vec4(VERTEX, 1.0);
    viewPosition.xy += NORMAL.xy;
    POSITION = PROJECTION_MATRIX * viewPosition;
    corner = sign(NORMAL.xy);
    paint = COLOR;
    opacity = NORMAL.z;
}
