// Pictures that stand upright and turn towards the camera: `Vertex` is their foot, `Uv2` the corner seen from it. The
// light is painted on them already.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec3 tint;
out float haze;

uniform vec4 _Sway; // to one side, for what is ten metres high; w: how fast

void main()
{
    vec3 foot = (ToWorld() * vec4(Vertex, 1.0)).xyz;
#ifdef SHADOW_PASS
    vec2 away = normalize(vec2(WorldToClip[0].z, WorldToClip[2].z)); // the sun sees them from the front too
#else
    vec2 away = normalize(foot.xz - CameraPosition.xz);
#endif
    vec3 world = foot + vec3(away.y, 0.0, -away.x) * Uv2.x + vec3(0.0, Uv2.y, 0.0);
    // The crown gives way, the foot doesn't; gusts run through a row.
    float bend = Uv2.y * Uv2.y * 0.01;
    float gust = CameraPosition.w * _Sway.w - dot(foot.xz, vec2(0.21, 0.13));
    world += _Sway.xyz * bend * (sin(gust) + 0.4 * sin(gust * 2.7));
    gl_Position = WorldToClip * vec4(world, 1.0);
    uv = Uv;
    tint = VertexColor.rgb;
    haze = Haze(foot);
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec3 tint;
in float haze;
out vec4 color;

uniform sampler2D _MainTex;

void main()
{
    vec4 surface = texture(_MainTex, uv);
    if (surface.a < 0.5) {
        discard;
    }
    color = vec4(ToLook(mix(ToLight(surface.rgb * tint), FogColor.rgb, haze)), Thing);
}
#endif
