VARYING vec3 color;
VARYING vec3 worldNormal;
VARYING vec3 halfway;

void MAIN() {
    FRAGCOLOR = vec4(color, 1.0);
}
