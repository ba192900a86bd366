void MAIN() {
    vec3 color = texture(INPUT, INPUT_UV).rgb;
    float light = max(color.r, max(color.g, color.b));
    FRAGCOLOR = vec4(color * smoothstep(limits.x, limits.x + limits.y, light), 1.0);
}
