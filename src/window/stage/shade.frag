VARYING vec2 corner;

void MAIN() {
    FRAGCOLOR = vec4(ink.rgb, ink.a * (1.0 - smoothstep(0.45, 1.0, length(corner))));
}
