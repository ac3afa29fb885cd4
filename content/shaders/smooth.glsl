// Smooths stairs at edges: where brightness changes, pixels are mixed along the edge.
#include "picture.glsl"

#ifdef FRAGMENT
float Brightness(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

void main()
{
    vec2 pixel = 1.0 / ScreenSize;
    vec3 middle = texture(_MainTex, uv).rgb;
    float m = Brightness(middle);
    float sw = Brightness(texture(_MainTex, uv + vec2(-0.5, -0.5) * pixel).rgb);
    float se = Brightness(texture(_MainTex, uv + vec2(0.5, -0.5) * pixel).rgb);
    float nw = Brightness(texture(_MainTex, uv + vec2(-0.5, 0.5) * pixel).rgb);
    float ne = Brightness(texture(_MainTex, uv + vec2(0.5, 0.5) * pixel).rgb);
    float least = min(m, min(min(sw, se), min(nw, ne)));
    float most = max(m, max(max(sw, se), max(nw, ne)));

    vec2 along = vec2((sw + se) - (nw + ne), (sw + nw) - (se + ne));
    float slack = max((sw + se + nw + ne) * 0.03, 0.008);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + slack), -4.0, 4.0) * pixel;
    vec3 near = 0.5 * (texture(_MainTex, uv - along * 0.17).rgb + texture(_MainTex, uv + along * 0.17).rgb);
    vec3 far = 0.5 * near + 0.25 * (texture(_MainTex, uv - along * 0.5).rgb + texture(_MainTex, uv + along * 0.5).rgb);
    float reached = Brightness(far);
    vec3 smoothed = reached < least || reached > most ? near : far;
    color = vec4(most - least < max(0.04, most * 0.1) ? middle : smoothed, 1.0);
}
#endif
