// Letters that stand or lie in the world, from their distance to the edge.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec4 tint;

uniform vec4 _Color;

void main()
{
    gl_Position = WorldToClip * (ToWorld() * vec4(Vertex, 1.0));
    uv = Uv;
    tint = VertexColor * _Color;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 tint;
out vec4 color;

uniform sampler2D _MainTex;

void main()
{
    float inside = texture(_MainTex, uv).a - 0.5;
    float pixel = max(fwidth(inside), 0.0001);
    color = vec4(tint.rgb, tint.a * clamp(inside / pixel + 0.5, 0.0, 1.0));
}
#endif
