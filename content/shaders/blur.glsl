// The mean of four points around each pixel; several times with a growing reach makes a soft picture.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Reach; // in pixels

void main()
{
    vec2 reach = _Reach / ScreenSize;
    color = (texture(_MainTex, uv + reach) + texture(_MainTex, uv - reach) + texture(_MainTex, uv + vec2(reach.x, -reach.y)) +
             texture(_MainTex, uv + vec2(-reach.x, reach.y))) * 0.25;
}
#endif
