// Smooths stairs at edges: where brightness changes, pixels are mixed along the edge. Then the picture gets a little more
// contrast and colour, and darker corners.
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
    vec3 look = most - least < max(0.04, most * 0.1) ? middle : smoothed;

    look = mix(vec3(Brightness(look)), look, 1.05);
    look += look * (1.0 - look) * (look - 0.45) * 0.55;
    vec2 aside = uv - 0.5;
    color = vec4(look * (1.04 - dot(aside, aside) * 0.42), 1.0);
}
#endif
