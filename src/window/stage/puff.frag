VARYING vec2 corner;
VARYING vec4 paint;
VARYING float opacity;

void MAIN() {
    // The flat particle is shaded like a ball.
    float distanceSquared = dot(corner, corner);
    vec3 ballNormal = vec3(corner, sqrt(max(1.0 - distanceSquared, 0.0)));
    vec3 directionToSun = vec3(-0.35, 0.72, 0.6);  // as in Surroundings
    float sun = clamp(dot(ballNormal, directionToSun) * 0.5 + 0.5, 0.0, 1.0);
    float glow = clamp((1.0 - paint.a) * 2.0, 0.0, 1.0);  // see Finish in mesh/Mesh.h
    float softOpacity = opacity * (1.0 - smoothstep(0.75, 1.0, distanceSquared));
    FRAGCOLOR = vec4(paint.rgb * mix(0.78 + 0.26 * sun, 1.0, glow), softOpacity);
}
