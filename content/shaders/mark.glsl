// Signs on the court: a disc with a bright rim, a ring, three arrows to run after, or the print of a ball.
#include "common.glsl"

#ifdef VERTEX
out vec2 place;

void main()
{
    gl_Position = WorldToClip * (ToWorld() * vec4(Vertex, 1.0));
    gl_Position.z -= 5e-5 * gl_Position.w; // it lies on the ground: a little nearer it doesn't flicker
    place = Uv * 2.0 - 1.0;
}
#endif

#ifdef FRAGMENT
in vec2 place;
out vec4 color;

uniform vec4 _Color;
uniform vec4 _Shape;

void main()
{
    float away = length(place);
    float soft = max(fwidth(away), 0.002);
    float inside = 1.0 - smoothstep(1.0 - soft * 1.5, 1.0, away);
    float rim = smoothstep(0.74 - soft, 0.74 + soft, away);
    float strength;
    if (_Shape.x < 0.5) {
        strength = inside * mix(0.35, 1.0, rim);
    } else if (_Shape.x < 1.5) {
        strength = inside * rim;
    } else if (_Shape.x < 2.5) {
        float turn = fract(atan(place.x, place.y) / 2.0943951);
        strength = inside * rim * smoothstep(0.25, 0.3, turn) + (1.0 - smoothstep(0.2, 0.2 + soft, away));
    } else {
        strength = inside * (1.0 - 0.5 * away);
    }
    color = vec4(_Color.rgb, _Color.a * strength);
}
#endif
