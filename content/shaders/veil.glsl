// Hangs a picture over all that is further away than itself.
#include "picture.glsl"

#ifdef FRAGMENT
uniform float _Amount;

void main() { color = vec4(texture(_MainTex, uv).rgb, _Amount); }
#endif
