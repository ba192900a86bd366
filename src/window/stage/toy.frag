VARYING vec3 worldNormal;
VARYING vec3 worldPlace;
VARYING vec4 paint;

void MAIN() {
    // Who is hard to see is drawn in dots, which need no order.
    vec2 dots = mod(gl_FragCoord.xy, 4.0) - 2.0;
    if (dot(dots, dots) > solid * 4.6)
        discard;

    vec3 normal = normalize(worldNormal);
    vec3 sight = normalize(CAMERA_POSITION - worldPlace);

    // Painted plastic under a wide sky: no side is ever black.
    float sun = clamp(dot(normal, sunDirection.xyz) * 0.7 + 0.3, 0.0, 1.0);
    vec3 light = mix(groundLight.rgb, skyLight.rgb, normal.y * 0.5 + 0.5) + sunLight.rgb * sun;
    float gloss = clamp(dot(normal, normalize(sunDirection.xyz + sight)) * 8.0 - 7.0, 0.0, 1.0);
    vec3 lit = paint.rgb * light + vec3(gloss * gloss * gloss * shine);

    lit = mix(lit, paint.rgb, clamp((1.0 - paint.a) * 2.0, 0.0, 1.0));
    lit = mix(lit, lineColor.rgb, step(paint.a, 0.25));

    lit = mix(lit, flash.rgb, flash.a);

    // What lies far behind the track fades into the sky.
    float far = clamp((-worldPlace.z - hazeStart) / hazeLength, 0.0, 1.0);
    FRAGCOLOR = vec4(mix(lit, haze.rgb, far), 1.0);
}
