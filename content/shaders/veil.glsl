// Hangs a picture over all that is further away than itself.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Amount;

void main()
{
    vec4 look = texture(_MainTex, uv);
    color = vec4(look.rgb / max(look.a, 0.004), _Amount);
}
#endif
