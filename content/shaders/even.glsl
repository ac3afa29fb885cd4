// Finishes the picture inside of things. Their edges are left to `smooth.glsl`, which costs several times as much.
#include "finished.glsl"

#ifdef FRAGMENT
void main()
{
    vec4 middle = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
    // Two by two pixels are reckoned together and know each other: a look past the outer corner of each is enough. At
    // the picture's border anything may be found there, which does no harm: `smooth.glsl` looks again.
    ivec2 outwards = (ivec2(gl_FragCoord.xy) & 1) * 2 - 1;
    float beyond = texelFetch(_MainTex, ivec2(gl_FragCoord.xy) + outwards, 0).a;
    if (abs(beyond - middle.a) + fwidth(middle.a) + fwidth(beyond) > 0.003) {
        discard;
    }
    color = Finished(middle.rgb);
}
#endif
