// Texture times vertex colour times colour, whatever the light.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec4 tint;

uniform vec4 _Color;
uniform vec2 _MainTexOffset;

void main()
{
    gl_Position = WorldToClip * (ToWorld() * vec4(Vertex, 1.0));
    uv = Uv + _MainTexOffset;
    tint = VertexColor * _Color;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 tint;
out vec4 color;

uniform sampler2D _MainTex;

void main() { color = texture(_MainTex, uv) * tint; }
#endif
