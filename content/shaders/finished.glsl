// The last touch for the whole picture: a little more contrast and colour, and darker corners.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Vignette;

float Brightness(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }

vec4 Finished(vec3 look)
{
    look = look * 1.05 - Brightness(look) * 0.05;
    look *= 0.7525 + look * (0.7975 - look * 0.55);
    vec2 aside = uv - 0.5;
    return vec4(look * (1.04 - dot(aside, aside) * _Vignette), 1.0);
}
#endif
