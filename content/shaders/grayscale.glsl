// Leaves colours only within four corners: where the player has something to do.
#include "picture.glsl"

#ifdef FRAGMENT
uniform vec4 _Near; // in parts of the screen, against the clock: two corners, and two more
uniform vec4 _Far;
uniform float _Amount;

const float Threshold = 0.01; // so wide is the edge
const float Darkness = 0.8;

// How far this pixel lies to the left of the way between two corners, in heights of the screen.
float Left(vec2 from, vec2 to)
{
    vec2 shape = vec2(ScreenSize.x / ScreenSize.y, 1.0);
    vec2 way = normalize((to - from) * shape);
    vec2 here = (uv - from) * shape;
    return way.x * here.y - way.y * here.x;
}

void main()
{
    float inside = min(min(Left(_Near.xy, _Near.zw), Left(_Near.zw, _Far.xy)),
                       min(Left(_Far.xy, _Far.zw), Left(_Far.zw, _Near.xy)));
    vec4 look = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
    vec3 grey = vec3(dot(look.rgb, vec3(0.3, 0.59, 0.11)) * Darkness);
    color = vec4(mix(look.rgb, grey, _Amount * smoothstep(0.0, Threshold, -inside)), look.a);
}
#endif
