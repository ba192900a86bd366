VARYING vec2 corner;
VARYING vec4 paint;

void MAIN() {
    float off = dot(corner, corner);
    if (off > 1.0)
        discard;
    vec3 normal = vec3(corner, sqrt(1.0 - off));
    float sun = clamp(dot(normal, vec3(-0.35, 0.72, 0.6)) * 0.5 + 0.5, 0.0, 1.0);
    float glow = clamp((1.0 - paint.a) * 2.0, 0.0, 1.0);
    FRAGCOLOR = vec4(paint.rgb * mix(0.72 + 0.34 * sun, 1.0, glow), 1.0);
}
