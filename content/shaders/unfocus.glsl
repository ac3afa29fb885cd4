// Goes over from the sharp picture to the blurred one, and finishes it: what is out of focus has no edges to smooth.
#include "finished.glsl"

#ifdef FRAGMENT
uniform sampler2D _Blurred;
uniform float _Amount;

void main() { color = Finished(mix(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb, texture(_Blurred, uv).rgb, _Amount)); }
#endif
