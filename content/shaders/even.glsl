// Finishes the picture where it has no edges. Those are left to `smooth.glsl`, which costs several times as much.
#include "finish.glsl"

#ifdef FRAGMENT
void main()
{
    vec3 middle = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
    float m = Brightness(middle);
    // Two by two pixels are reckoned together and know each other: a look past the outer corner of each is enough. At
    // the picture's border anything may be found there, which does no harm: `smooth.glsl` looks again.
    ivec2 outwards = (ivec2(gl_FragCoord.xy) & 1) * 2 - 1;
    float beyond = Brightness(texelFetch(_MainTex, ivec2(gl_FragCoord.xy) + outwards, 0).rgb);
    float change = max(abs(beyond - m), max(max(abs(dFdx(m)), abs(dFdy(m))), max(abs(dFdx(beyond)), abs(dFdy(beyond)))));
    if (change >= max(0.08, max(m, beyond) * 0.2)) {
        discard;
    }
    color = Finished(middle);
}
#endif
