// Flat pictures in pixels of the screen.
#include "flat.glsl"

#ifdef FRAGMENT
void main() { color = texture(_MainTex, uv) * tint; }
#endif
