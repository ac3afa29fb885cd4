// The disc in which a shot will land. What lies outside `_Borders` (min x, max x, min z, max z) is out.
#include "common.glsl"

#ifdef VERTEX
out vec2 place;
out vec2 ground;

void main()
{
    vec4 world = ToWorld() * vec4(Vertex, 1.0);
    gl_Position = WorldToClip * world;
    place = Uv * 2.0 - 1.0;
    ground = world.xz;
}
#endif

#ifdef FRAGMENT
in vec2 place;
in vec2 ground;
out vec4 color;

uniform vec4 _Color1;
uniform vec4 _Color2;
uniform vec4 _OutOfCourtColor;
uniform vec4 _Borders;
uniform vec4 _Alpha;

void main()
{
    float away = length(place);
    float soft = max(fwidth(away), 0.002);
    float inside = 1.0 - smoothstep(1.0 - soft * 1.5, 1.0, away);
    float rim = smoothstep(0.88 - soft, 0.88 + soft, away);
    bool isOut = ground.x < _Borders.x || ground.x > _Borders.y || ground.y < _Borders.z || ground.y > _Borders.w;
    vec3 fill = isOut ? _OutOfCourtColor.rgb : _Color1.rgb;
    vec3 edge = isOut ? _OutOfCourtColor.rgb : _Color2.rgb;
    float middle = 1.0 - smoothstep(0.06, 0.06 + soft * 2.0, away);
    float strength = mix(0.35 + 0.25 * away, 1.0, max(rim, middle));
    color = vec4(mix(fill, edge, max(rim, middle)), inside * strength * min(1.0, _Alpha.x * 1.3));
}
#endif
