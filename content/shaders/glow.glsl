// Shines by itself: colour times vertex colour, whatever the light.
#include "common.glsl"

#ifdef VERTEX
out vec4 tint;

uniform vec4 _Color;

void main()
{
    gl_Position = WorldToClip * (ToWorld() * vec4(Vertex, 1.0));
    tint = VertexColor * _Color;
}
#endif

#ifdef FRAGMENT
in vec4 tint;
out vec4 color;

void main() { color = tint; }
#endif
