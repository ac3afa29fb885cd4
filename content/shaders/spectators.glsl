// Painted people on their seats. Each picture is one of several people in one of several poses, seen from the front, from
// half aside or from the side; the other side is its mirror image.
#include "common.glsl"

#ifdef VERTEX
#include "crowd.glsl"

out vec2 uv;
flat out vec3 light; // one for all of him
flat out vec3 haze;

uniform vec4 _Cells; // people, views, columns, rows
uniform float _StandingStretch;
uniform highp sampler2DShadow FixedShadows;

// To which of five sides he looks.
float Look(float own)
{
    if (Watches(own)) {
        vec2 way = WayToBall(own);
        return 2.0 + sign(way.y) * (step(way.x * 0.25, abs(way.y)) + step(way.x * 0.9, abs(way.y)));
    }
    return Glance(own, floor(GlanceTime(own)));
}

void main()
{
    vec3 toCamera = CameraPosition.xyz - Vertex;
    float time = CameraPosition.w;
    vec2 away = -normalize(toCamera.xz);
    vec2 right = vec2(away.y, -away.x);
    float ahead = dot(Normal.xz, -away);
    float aside = dot(Normal.xz, right);
    float view = ahead > 0.85 ? 0.0 : ahead > 0.40 ? 1.0 : 2.0;

    // `Uv` is who it is, and his own number.
    float own = Uv.y;
    bvec4 joins = lessThan(Whims(own), _Mood);
    bool stands = joins.y;
    float beat = step(0.5, fract(time * (1.9 + own) + own * 7.0));
    float look = Look(own);
    float pose = aside > 0.0 ? look : 4.0 - look;
    float hop = 0.0;
    if (stands) {
        pose = Standing + beat;
        if (joins.z) {
            pose = Cheering;
            hop = abs(sin(time * (5.5 + own) + own * 40.0)) * 0.14;
        }
    } else if (joins.x) {
        pose = Clapping + beat;
    } else if (joins.w) {
        pose = Sighing;
    }

    // Who sits and faces us leaves both sides of his picture empty.
    float share = view < 0.5 && pose < Clapping ? 0.76 : 1.0;

    float cell = (pose * _Cells.y + view) * _Cells.x + Uv.x;
    float row = floor((cell + 0.5) / _Cells.z);
    float across = Uv2.x > 0.0 ? 1.0 : 0.0;
    across = aside > 0.0 ? across : 1.0 - across;
    uv = vec2(cell - row * _Cells.z + 0.5 + 0.94 * share * (across - 0.5), row + (Uv2.y > 0.0 ? 0.99 : 0.01)) / _Cells.zw;

    // Seated and seen from the side, knees and feet reach forward: there the picture's middle lies ahead of the seat.
    float offset = Uv2.x * share + (stands ? 0.0 : 0.11 * view * sign(aside));
    float height = Uv2.y * (stands ? _StandingStretch : 1.0) + hop;
    // Nobody sits quite still, and all lean a little to where they look.
    float lean = 0.024 * sin(time * (0.6 + own) + own * 80.0) + 0.012 * sin(time * 2.3 + own * 33.0) + 0.02 * (pose < 5.0 ? pose - 2.0 : 0.0);
    offset += Uv2.y > 0.0 ? lean * (stands ? 1.6 : 1.0) : 0.0;
    vec3 world = Vertex + vec3(right.x, 0.0, right.y) * offset + vec3(0.0, height, 0.0);
    gl_Position = WorldToClip * vec4(world, 1.0);

    vec3 shadowPoint = (WorldToFixedShadow * vec4(Vertex + vec3(0.0, 0.9, 0.0), 1.0)).xyz;
    float sunlight = textureLod(FixedShadows, shadowPoint, 0.0);
    float far = Haze(Vertex);
    light = VertexColor.rgb * (SunColor.rgb * 0.62 * sunlight + AmbientSky.rgb * 0.85) * (1.0 - far);
    haze = FogColor.rgb * far;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
flat in vec3 light;
flat in vec3 haze;
out vec4 color;

uniform sampler2D _MainTex;

void main()
{
    vec4 surface = texture(_MainTex, uv);
    if (surface.a < 0.4) {
        discard;
    }
    // Clear pixels around the people are black: take their share out of the mixture.
    color = vec4(ToLook(ToLight(surface.rgb / surface.a) * light + haze), Thing);
}
#endif
