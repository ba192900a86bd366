void MAIN() {
    vec3 color = texture(INPUT, INPUT_UV).rgb;
    float brightest = max(color.r, max(color.g, color.b));
    FRAGCOLOR = vec4(color * smoothstep(bloomThreshold, bloomThreshold + bloomSoftness, brightest), 1.0);
}
