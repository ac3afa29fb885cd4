// The mean of four points around each pixel; several times with a growing reach makes a soft picture.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Reach;    // in pixels
uniform float _IsMasked; // what is clear stays out of it

vec4 Look(vec2 place)
{
    vec4 look = texture(_MainTex, place);
    return vec4(look.rgb * mix(1.0, look.a, _IsMasked), look.a);
}

void main()
{
    vec2 reach = _Reach / ScreenSize;
    color = (Look(uv + reach) + Look(uv - reach) + Look(uv + vec2(reach.x, -reach.y)) + Look(uv + vec2(-reach.x, reach.y))) * 0.25;
}
#endif
