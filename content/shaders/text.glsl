// Letters from their distance to the edge: sharp at every size.
#include "flat.glsl"

#ifdef FRAGMENT
void main()
{
    // A glyph's picture spreads 6 of its 48 pixels to each side of the edge.
    float inside = texture(_MainTex, uv).a - 0.5 + extra.x * 4.0;
    float pixel = max(fwidth(inside), 0.0001);
    color = vec4(tint.rgb, tint.a * clamp(inside / pixel + 0.5, 0.0, 1.0));
}
#endif
