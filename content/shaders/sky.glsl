// A clear afternoon: deep blue above, haze at the horizon, a glow around the sun.
#include "common.glsl"

#ifdef VERTEX
out vec3 direction;

void main()
{
    gl_Position = vec4(Vertex.xy, 1.0, 1.0);
    direction = ViewForward.xyz + ViewRight.xyz * Vertex.x + ViewUp.xyz * Vertex.y;
}
#endif

#ifdef FRAGMENT
in vec3 direction;
out vec4 color;

uniform vec4 _Top;
uniform vec4 _Horizon;

void main()
{
    vec3 look = normalize(direction);
    vec3 sky = mix(ToLight(_Horizon.rgb), ToLight(_Top.rgb), sqrt(clamp(look.y, 0.0, 1.0)));
    color = vec4(ToLook(sky), 1.0);
}
#endif
