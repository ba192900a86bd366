VARYING float height;

void MAIN() {
    FRAGCOLOR = vec4(mix(horizon.rgb, zenith.rgb, smoothstep(0.25, 1.0, height)), 1.0);
}
