// The vertex stage of everything that is painted on the screen.
uniform vec2 ScreenSize;

#ifdef VERTEX
layout(location = 0) in vec2 Position;
layout(location = 2) in vec4 Tint;
layout(location = 3) in vec2 Uv;
layout(location = 4) in vec2 Extra;
out vec2 uv;
out vec4 tint;
out vec2 extra;

void main()
{
    gl_Position = vec4(Position / ScreenSize * 2.0 - 1.0, 0.0, 1.0);
    uv = Uv;
    tint = Tint;
    extra = Extra;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 tint;
in vec2 extra;
out vec4 color;

uniform sampler2D _MainTex;
#endif
