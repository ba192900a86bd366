VARYING vec3 color;
VARYING vec3 worldNormal;
VARYING vec3 halfway;

void MAIN() {
    // The outline is an inside-out copy of the shape, which is enlarged here. It is seen as a line around it.
    float line = step(COLOR.a, 0.25);
    vec3 place = VERTEX + NORMAL * (line * lineWidth);
    POSITION = MODELVIEWPROJECTION_MATRIX * vec4(place, 1.0);

    // Light comes from the sun, the sky and the ground, so no side of a model is black.
    vec3 normal = normalize(NORMAL_MATRIX * NORMAL);
    float sun = clamp(dot(normal, sunDirection.xyz) * 0.7 + 0.3, 0.0, 1.0);
    vec3 light = mix(groundLight.rgb, skyLight.rgb, normal.y * 0.5 + 0.5) + sunLight.rgb * sun;
    vec3 lit = mix(COLOR.rgb * light, COLOR.rgb, clamp((1.0 - COLOR.a) * 2.0, 0.0, 1.0));
    lit = mix(lit, lineColor.rgb, line);

    // Objects far behind the track fade into the colour of the horizon.
    vec3 worldPlace = (MODEL_MATRIX * vec4(place, 1.0)).xyz;
    float far = clamp((-worldPlace.z - hazeStart) / hazeLength, 0.0, 1.0);
    color = mix(lit, haze.rgb, far);
    worldNormal = normal * (1.0 - line);
    halfway = normalize(sunDirection.xyz + normalize(CAMERA_POSITION - worldPlace));
}
