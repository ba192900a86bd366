VARYING vec2 corner;

void MAIN() {
    float radius = length(corner);  // 1 at the edge of the wave
    float ring = smoothstep(0.5, 0.8, radius) * (1.0 - smoothstep(0.8, 1.0, radius));
    if (ring < 0.02)
        discard;
    vec2 screenPosition = FRAGCOORD.xy / vec2(textureSize(SCREEN_TEXTURE, 0));
    vec3 behind = texture(SCREEN_TEXTURE, screenPosition - corner / radius * ring * bend).rgb;
    FRAGCOLOR = vec4(behind + vec3(0.25 * ring * bend / strongest), 1.0);
}
