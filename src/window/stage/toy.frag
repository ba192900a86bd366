VARYING vec3 color;
VARYING vec3 worldNormal;
VARYING vec3 halfway;

void MAIN() {
    // A transparent model is drawn as a pattern of dots, because blending would need sorted triangles.
    vec2 fromDot = mod(gl_FragCoord.xy, 4.0) - 1.9;
    float largestDistanceSquared = 5.2;  // a bit more, so that an opaque model has no holes
    if (dot(fromDot, fromDot) > solid * largestDistanceSquared)
        discard;

    float gloss = clamp(dot(worldNormal, halfway) * 9.0 - 8.0, 0.0, 1.0);
    FRAGCOLOR = vec4(mix(color + vec3(gloss * gloss * shine), flash.rgb, flash.a), 1.0);
}
