// The border of what is opaque in the picture, a few pixels wide.
#include "flat.glsl"

#ifdef FRAGMENT
void main()
{
    vec2 reach = 2.0 / vec2(textureSize(_MainTex, 0));
    float around = 0.0;
    for (int i = 0; i < 8; ++i) {
        float angle = float(i) * 0.785398;
        around = max(around, texture(_MainTex, uv + vec2(cos(angle), sin(angle)) * reach).a);
    }
    float inside = texture(_MainTex, uv).a;
    color = vec4(tint.rgb, tint.a * clamp(around - inside, 0.0, 1.0));
}
#endif
