// Colour times texture times the colours of the mesh.
#include "surface.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec2 _MainTexOffset;

void main()
{
#if defined(SHADOW_PASS) && !defined(CUTOUT)
    color = vec4(1.0);
#else
#ifdef UNTEXTURED
    vec4 surface = vec4(1.0);
#else
    vec4 surface = texture(_MainTex, uv + _MainTexOffset);
#endif
#ifdef CUTOUT
    if (surface.a < 0.5) {
        discard;
    }
#endif
    color = vec4(Lit(ToLight(surface.rgb) * tint.rgb), surface.a * tint.a);
#endif
}
#endif
