// Smooths stairs at edges: where brightness changes, pixels are mixed along the edge.
#include "finish.glsl"

#ifdef FRAGMENT
void main()
{
    vec2 pixel = 1.0 / ScreenSize;
    vec3 middle = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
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
    vec3 ends = 0.5 * (texture(_MainTex, uv - along * 0.5).rgb + texture(_MainTex, uv + along * 0.5).rgb);
    vec3 near = mix(middle, ends, 0.34);
    vec3 far = mix(middle, ends, 0.67);
    float reached = Brightness(far);
    vec3 smoothed = reached < least || reached > most ? near : far;
    color = Finished(most - least < max(0.04, most * 0.1) ? middle : smoothed);
}
#endif
