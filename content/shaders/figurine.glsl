// A figure in steady light from above and ahead of it, to be painted on a picture once.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec2 paintPlace;
out vec3 light;

void main()
{
    mat4 toWorld = ToWorld();
    gl_Position = WorldToClip * (toWorld * vec4(Vertex, 1.0));
    vec3 normal = normalize(mat3(toWorld) * Normal.xyz);
    uv = Uv;
    paintPlace = Uv2;
    light = VertexColor.rgb * VertexColor.rgb * (0.62 + 0.5 * dot(normal, vec3(-0.36, 0.80, -0.48)));
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec2 paintPlace;
in vec3 light;
out vec4 color;

uniform vec4 _Color1;
uniform vec4 _Color2;
uniform sampler2D _MainTex; // tints the first colour; where it is clear, the second one shows

void main()
{
#ifdef UNTEXTURED
    vec4 paint = vec4(1.0);
#else
    vec4 paint = texture(_MainTex, paintPlace);
#endif
    vec3 surface = mix(_Color1.rgb * paint.rgb, _Color2.rgb, max(step(0.5, uv.x), 1.0 - paint.a));
    color = vec4(ToLook(ToLight(surface) * max(light, 0.1)), 1.0);
}
#endif
