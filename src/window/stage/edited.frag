vec3 mappedByLut(vec3 color) {
    // The picture has a square for each of 16 levels of blue. The result is mixed from the two nearest ones.
    float blueLevel = color.b * 15.0;
    vec2 inSquare = vec2(color.r * 15.0 + 0.5, 15.5 - color.g * 15.0) / vec2(256.0, 16.0);
    vec3 lower = texture(lut, inSquare + vec2(floor(blueLevel) / 16.0, 0.0)).rgb;
    vec3 upper = texture(lut, inSquare + vec2(ceil(blueLevel) / 16.0, 0.0)).rgb;
    return mix(lower, upper, fract(blueLevel));
}

void MAIN() {
    // --- which point of the picture is shown here
    vec2 fromMiddle = INPUT_UV - 0.5;
    float distanceSquared = dot(fromMiddle, fromMiddle);
    float zoom = 1.0 + fishEyeDistortion * distanceSquared + lensDistortion * distanceSquared * distanceSquared;
    vec2 shown = 0.5 + fromMiddle * zoom;
    // For the glitch, each of 40 rows jumps to another random offset every fifth frame.
    float randomSeed = floor(INPUT_UV.y * 40.0) + floor(mod(FRAME, 1000.0) / 5.0);
    shown.x += glitchAmount * (fract(sin(randomSeed * 12.9898) * 43758.5453) - 0.5);

    vec3 color = texture(INPUT, shown).rgb;
    if (colorOffset != 0.0) {
        color.r = texture(INPUT, shown + fromMiddle * colorOffset).r;
        color.b = texture(INPUT, shown - fromMiddle * colorOffset).b;
    }
    if (sharpness != 0.0) {
        vec2 pixel = 1.0 / INPUT_SIZE;
        vec3 neighbours = texture(INPUT, shown + vec2(pixel.x, 0.0)).rgb + texture(INPUT, shown - vec2(pixel.x, 0.0)).rgb
            + texture(INPUT, shown + vec2(0.0, pixel.y)).rgb + texture(INPUT, shown - vec2(0.0, pixel.y)).rgb;
        color += sharpness * (color - neighbours * 0.25);
    }
    if (bloomTint.a > 0.0)
        color += texture(blurredBrightParts, shown).rgb * bloomTint.rgb * bloomTint.a;

    // --- how its colour is changed
    color *= tint.rgb * tint.a;
    color = (color - 0.5) * (1.0 + contrast) + 0.5 + brightness;
    float grey = dot(color, vec3(0.299, 0.587, 0.114));
    color = mix(vec3(grey), color, 1.0 + saturation);
    color = pow(clamp(color, 0.0, 1.0), vec3(gammaExponent));
    if (lutAmount > 0.0)
        color = mix(color, mappedByLut(color), lutAmount);
    float relativeDistance = length(fromMiddle) * 1.414;  // 1 in the corners
    float vignetteShare = smoothstep(1.0 - vignetteSoftness, 1.0, relativeDistance);
    FRAGCOLOR = vec4(mix(color, vignette.rgb, vignetteShare * vignette.a), 1.0);
}
