// Painted people on their seats. Each picture is one of several people in one of several poses, seen from the front, from
// half aside or from the side; the other side is its mirror image.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec3 light;
out float haze;

uniform vec4 _Cells;      // people, poses, views
uniform float _Clapping;  // share of those who do
uniform highp sampler2DShadow FixedShadows;

void main()
{
    vec3 toCamera = CameraPosition.xyz - Vertex;
    vec2 away = -normalize(toCamera.xz);
    vec2 right = vec2(away.y, -away.x);
    // `Uv` is who it is, and a number of his own between 0 and 1.
    float ahead = dot(Normal.xz, -away);
    float aside = dot(Normal.xz, right);
    float view = ahead > 0.85 ? 0.0 : ahead > 0.40 ? 1.0 : 2.0;
    float beat = fract(CameraPosition.w * (1.9 + Uv.y) + Uv.y * 7.0);
    float pose = fract(Uv.y * 13.0) < _Clapping ? (beat < 0.5 ? 1.0 : 2.0) : 0.0;
    float across = Uv2.x > 0.0 ? 1.0 : 0.0;
    across = aside > 0.0 ? across : 1.0 - across;
    uv = vec2((Uv.x + 0.03 + 0.94 * across) / _Cells.x, (pose * _Cells.z + view + (Uv2.y > 0.0 ? 0.99 : 0.01)) / (_Cells.y * _Cells.z));

    // Seen from the side, knees and feet reach forward: there the picture's middle lies ahead of the seat.
    float offset = Uv2.x + 0.11 * view * sign(aside);
    vec3 world = Vertex + vec3(right.x, 0.0, right.y) * offset + vec3(0.0, Uv2.y, 0.0);
    gl_Position = WorldToClip * vec4(world, 1.0);

    vec3 shadowPoint = (WorldToFixedShadow * vec4(Vertex + vec3(0.0, 0.9, 0.0), 1.0)).xyz;
    float sunlight = textureLod(FixedShadows, shadowPoint, 0.0);
    light = VertexColor.rgb * (SunColor.rgb * 0.62 * sunlight + AmbientSky.rgb * 0.85);
    haze = Haze(Vertex);
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec3 light;
in float haze;
out vec4 color;

uniform sampler2D _MainTex;

void main()
{
    vec4 surface = texture(_MainTex, uv);
    if (surface.a < 0.4) {
        discard;
    }
    // Clear pixels around the people are black: take their share out of the mixture.
    color = vec4(ToLook(mix(ToLight(surface.rgb / surface.a) * light, FogColor.rgb, haze)), 1.0);
}
#endif
