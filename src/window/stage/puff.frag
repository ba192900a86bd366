VARYING vec2 corner;
VARYING vec4 paint;
VARYING float opacity;

void MAIN() {
    float off = dot(corner, corner);
    vec3 normal = vec3(corner, sqrt(max(1.0 - off, 0.0)));
    float sun = clamp(dot(normal, vec3(-0.35, 0.72, 0.6)) * 0.5 + 0.5, 0.0, 1.0);
    float glow = clamp((1.0 - paint.a) * 2.0, 0.0, 1.0);
    float solid = opacity * (1.0 - smoothstep(0.75, 1.0, off));
    FRAGCOLOR = vec4(paint.rgb * mix(0.78 + 0.26 * sun, 1.0, glow), solid);
}
