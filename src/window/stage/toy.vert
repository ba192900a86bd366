VARYING vec3 color;
VARYING vec3 worldNormal;
VARYING vec3 halfway;

void MAIN() {
    // The outline is an inside-out copy of the shape, which is enlarged here. It is seen as a line around it.
    // The alpha of its vertices is 0. See Finish in mesh/Mesh.h.
    float isOutline = step(COLOR.a, 0.25);
    vec3 modelPosition = VERTEX + NORMAL * (isOutline * lineWidth);
    POSITION = MODELVIEWPROJECTION_MATRIX * vec4(modelPosition, 1.0);

    // Light comes from the sun, the sky and the ground, so no side of a model is black.
    vec3 normal = normalize(NORMAL_MATRIX * NORMAL);
    float sun = clamp(dot(normal, sunDirection.xyz) * 0.7 + 0.3, 0.0, 1.0);
    vec3 light = mix(groundLight.rgb, skyLight.rgb, normal.y * 0.5 + 0.5) + sunLight.rgb * sun;
    float glow = clamp((1.0 - COLOR.a) * 2.0, 0.0, 1.0);
    vec3 litColor = mix(COLOR.rgb * light, COLOR.rgb, glow);
    litColor = mix(litColor, lineColor.rgb, isOutline);

    // Objects far behind the track fade into the colour of the horizon.
    vec3 worldPosition = (MODEL_MATRIX * vec4(modelPosition, 1.0)).xyz;
    float hazeShare = clamp((-worldPosition.z - hazeStart) / hazeLength, 0.0, 1.0);
    color = mix(litColor, haze.rgb, hazeShare);
    worldNormal = normal * (1.0 - isOutline);
    // The direction halfway between those to the sun and to the camera. Highlights are where the surface faces it.
    halfway = normalize(sunDirection.xyz + normalize(CAMERA_POSITION - worldPosition));
}
