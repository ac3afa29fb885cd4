// Goes over from the sharp picture to the blurred one.
#include "picture.glsl"

#ifdef FRAGMENT
uniform sampler2D _Blurred;
uniform float _Amount;

void main() { color = vec4(mix(texture(_MainTex, uv).rgb, texture(_Blurred, uv).rgb, _Amount), 1.0); }
#endif
