// The last touch alone, for pictures whose edges nothing smooths.
#include "finished.glsl"

#ifdef FRAGMENT
void main() { color = Finished(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb); }
#endif
