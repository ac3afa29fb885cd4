// Smooths stairs at edges: each pixel beside one takes over as much from across it as the slanted edge would have covered.
// For that it looks along the edge, both ways, until the next step of the stairs.
#include "finished.glsl"

#ifdef FRAGMENT
const int Farthest = 5;
const float Strides[Farthest] = float[](1.0, 1.5, 2.0, 4.0, 8.0);

float Beside(int x, int y)
{
    ivec2 place = clamp(ivec2(gl_FragCoord.xy) + ivec2(x, y), ivec2(0), ivec2(ScreenSize) - 1);
    return Brightness(texelFetch(_MainTex, place, 0).rgb);
}

// Pixels from here to where the edge ends, and what is brighter there: above 0 the far side.
vec2 End(vec2 from, vec2 along, float edge, float slack)
{
    float way = 0.0;
    float change = 0.0;
    for (int i = 0; i < Farthest && abs(change) < slack; ++i) {
        way += Strides[i];
        change = Brightness(texture(_MainTex, from + along * way).rgb) - edge;
    }
    return vec2(way, change);
}

void main()
{
    vec2 pixel = 1.0 / ScreenSize;
    vec3 middle = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
    float m = Brightness(middle);
    float n = Beside(0, 1);
    float s = Beside(0, -1);
    float e = Beside(1, 0);
    float w = Beside(-1, 0);
    float most = max(m, max(max(n, s), max(e, w)));
    float range = most - min(m, min(min(n, s), min(e, w)));
    if (range < max(0.04, most * 0.1)) {
        color = Finished(middle);
        return;
    }
    float ne = Beside(1, 1);
    float sw = Beside(-1, -1);
    float nw = Beside(-1, 1);
    float se = Beside(1, -1);
    bool isLevel = abs(nw + sw - 2.0 * w) + 2.0 * abs(n + s - 2.0 * m) + abs(ne + se - 2.0 * e) >=
                   abs(sw + se - 2.0 * s) + 2.0 * abs(w + e - 2.0 * m) + abs(nw + ne - 2.0 * n);

    // The edge lies towards the neighbour that differs more.
    vec2 across = isLevel ? vec2(0.0, pixel.y) : vec2(pixel.x, 0.0);
    vec2 along = isLevel ? vec2(pixel.x, 0.0) : vec2(0.0, pixel.y);
    float one = isLevel ? n : e;
    float other = isLevel ? s : w;
    if (abs(other - m) > abs(one - m)) {
        one = other;
        across = -across;
    }
    float edge = 0.5 * (one + m);
    float slack = 0.25 * abs(one - m);
    vec2 ahead = End(uv + 0.5 * across, along, edge, slack);
    vec2 behind = End(uv + 0.5 * across, -along, edge, slack);
    vec2 near = ahead.x < behind.x ? ahead : behind;
    // Only on the side of the step that the slanted edge reaches into, and not where something else begins.
    bool isStep = (near.y < 0.0) != (m < edge) && abs(near.y) < 3.0 * slack;
    float covered = isStep ? 0.5 - near.x / (ahead.x + behind.x) : 0.0;

    // Single pixels sink into what surrounds them.
    float alone = clamp(abs((2.0 * (n + s + e + w) + ne + nw + se + sw) / 12.0 - m) / range, 0.0, 1.0);
    alone = alone * alone * (3.0 - 2.0 * alone);
    color = Finished(texture(_MainTex, uv + across * max(covered, 0.2 * alone * alone)).rgb);
}
#endif
