void MAIN() {
    vec2 stride = vec2(0.0, limits.z) / INPUT_SIZE;
    vec4 sum = texture(INPUT, INPUT_UV) * 0.2;
    for (int i = 1; i <= 4; ++i)
        sum += (texture(INPUT, INPUT_UV + stride * float(i)) + texture(INPUT, INPUT_UV - stride * float(i))) * (0.18 - 0.032 * float(i));
    FRAGCOLOR = vec4(sum.rgb, 1.0);
}
