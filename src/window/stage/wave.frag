VARYING vec2 corner;

void MAIN() {
    float off = length(corner);
    float ring = smoothstep(0.5, 0.8, off) * (1.0 - smoothstep(0.8, 1.0, off));
    if (ring < 0.02)
        discard;
    vec2 place = FRAGCOORD.xy / vec2(textureSize(SCREEN_TEXTURE, 0));
    vec3 behind = texture(SCREEN_TEXTURE, place - corner / off * ring * bend).rgb;
    FRAGCOLOR = vec4(behind + vec3(0.25 * ring * bend / strongest), 1.0);
}
