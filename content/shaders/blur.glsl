// The mean of four points around each pixel; several times with a growing reach makes a soft picture.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Reach;    // in pixels
uniform float _IsMasked; // only what has less than one half of alpha is in it

vec4 Look(vec2 place)
{
    vec4 look = texture(_MainTex, place);
    float share = look.a < 0.5 ? 1.0 : 0.0;
    return _IsMasked > 0.5 ? vec4(look.rgb * share, share) : look;
}

void main()
{
    vec2 reach = _Reach / ScreenSize;
    color = (Look(uv + reach) + Look(uv - reach) + Look(uv + vec2(reach.x, -reach.y)) + Look(uv + vec2(-reach.x, reach.y))) * 0.25;
}
#endif
