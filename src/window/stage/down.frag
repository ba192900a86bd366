void MAIN() {
    vec2 offset = vec2(0.0, blurStep) / INPUT_SIZE;
    vec4 sum = texture(INPUT, INPUT_UV) * 0.2;
    for (int i = 1; i <= 4; ++i) {
        float weight = 0.18 - 0.032 * float(i);
        sum += (texture(INPUT, INPUT_UV + offset * float(i)) + texture(INPUT, INPUT_UV - offset * float(i))) * weight;
    }
    FRAGCOLOR = vec4(sum.rgb, 1.0);
}
