vec3 lookedUp(vec3 color) {
    float blue = color.b * 15.0;
    vec2 square = vec2(color.r * 15.0 + 0.5, 15.5 - color.g * 15.0) / vec2(256.0, 16.0);
    return mix(texture(lut, square + vec2(floor(blue) / 16.0, 0.0)).rgb, texture(lut, square + vec2(ceil(blue) / 16.0, 0.0)).rgb, fract(blue));
}

void MAIN() {
    // --- which point of the picture is shown here
    vec2 away = INPUT_UV - 0.5;
    float far = dot(away, away);
    vec2 place = 0.5 + away * (1.0 + lens.x * far + lens.y * far * far);
    float row = floor(INPUT_UV.y * 40.0) + floor(mod(FRAME, 1000.0) / 5.0);
    place.x += lens.w * (fract(sin(row * 12.9898) * 43758.5453) - 0.5);

    vec3 color = texture(INPUT, place).rgb;
    if (lens.z != 0.0) {
        color.r = texture(INPUT, place + away * lens.z).r;
        color.b = texture(INPUT, place - away * lens.z).b;
    }
    if (limits.w != 0.0) {
        vec2 point = 1.0 / INPUT_SIZE;
        vec3 around = texture(INPUT, place + vec2(point.x, 0.0)).rgb + texture(INPUT, place - vec2(point.x, 0.0)).rgb
            + texture(INPUT, place + vec2(0.0, point.y)).rgb + texture(INPUT, place - vec2(0.0, point.y)).rgb;
        color += limits.w * (color - around * 0.25);
    }
    if (shine.a > 0.0)
        color += texture(shining, place).rgb * shine.rgb * shine.a;

    // --- how its colour is changed
    color *= tint.rgb * tint.a;
    color = (color - 0.5) * (1.0 + tone.x) + 0.5 + tone.y;
    color = mix(vec3(dot(color, vec3(0.299, 0.587, 0.114))), color, 1.0 + tone.z);
    color = pow(clamp(color, 0.0, 1.0), vec3(tone.w));
    if (lutAmount > 0.0)
        color = mix(color, lookedUp(color), lutAmount);
    float edge = smoothstep(1.0 - vignetteSoftness, 1.0, length(away) * 1.414);
    FRAGCOLOR = vec4(mix(color, vignette.rgb, edge * vignette.a), 1.0);
}
