// The vertex stage of everything that changes the whole finished picture.
uniform vec2 ScreenSize;

#ifdef VERTEX
layout(location = 0) in vec3 Vertex;
out vec2 uv;

uniform float _Depth; // for those that cover only what is further away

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
#endif
