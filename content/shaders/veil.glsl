// Hangs a picture over all that is further away than itself.
uniform float _Depth;

#ifdef VERTEX
layout(location = 0) in vec3 Vertex;
out vec2 uv;

void main()
{
    gl_Position = vec4(Vertex.xy, _Depth, 1.0);
    uv = Vertex.xy * 0.5 + 0.5;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
out vec4 color;

uniform sampler2D _MainTex;
uniform float _Amount;

void main() { color = vec4(texture(_MainTex, uv).rgb, _Amount); }
#endif
