// Two colours with a sharp border: the first where u is below one half.
#include "surface.glsl"

#ifdef FRAGMENT
uniform vec4 _Color1;
uniform vec4 _Color2;

void main()
{
#ifdef SHADOW_PASS
    color = vec4(1.0);
#else
    float second = clamp((uv.x - 0.5) / max(fwidth(uv.x), 0.0001) + 0.5, 0.0, 1.0);
    color = vec4(Lit(ToLight(mix(_Color1.rgb, _Color2.rgb, second)) * tint.rgb), 1.0);
#endif
}
#endif
