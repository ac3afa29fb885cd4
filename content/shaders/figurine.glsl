// A figure in steady light from above and ahead of it, to be painted on a picture once.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec3 light;

void main()
{
    mat4 toWorld = ToWorld();
    gl_Position = WorldToClip * (toWorld * vec4(Vertex, 1.0));
    vec3 normal = normalize(mat3(toWorld) * Normal.xyz);
    uv = Uv;
    light = VertexColor.rgb * VertexColor.rgb * (0.62 + 0.5 * dot(normal, vec3(-0.36, 0.80, -0.48)));
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec3 light;
out vec4 color;

uniform vec4 _Color1;
uniform vec4 _Color2;

void main()
{
    vec3 surface = uv.x > 0.5 ? _Color2.rgb : _Color1.rgb;
    color = vec4(ToLook(ToLight(surface) * max(light, 0.1)), 1.0);
}
#endif
