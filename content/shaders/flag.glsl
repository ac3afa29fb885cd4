// Cloth that hangs from a pole and waves in the wind: u is the distance from the pole, v differs from flag to flag.
#include "common.glsl"

#ifdef VERTEX
out vec3 seen;

void main()
{
    float time = CameraPosition.w * 5.0 + Uv.y;
    float wave = sin(Uv.x * 4.0 - time) * 0.13 * Uv.x;
    float slope = cos(Uv.x * 4.0 - time) * 0.52 * Uv.x;
    vec2 wind = normalize(vec2(0.9, 0.35));
    vec3 world = Vertex + vec3(wind.x, -0.12, wind.y) * Uv.x + vec3(-wind.y, 0.0, wind.x) * wave;
    gl_Position = WorldToClip * vec4(world, 1.0);
    float facing = clamp(0.7 + slope * 0.6, 0.0, 1.0);
    vec3 light = ToLight(VertexColor.rgb) * (SunColor.rgb * 0.6 * facing + AmbientSky.rgb);
    seen = mix(light, FogColor.rgb, Haze(world));
}
#endif

#ifdef FRAGMENT
in vec3 seen;
out vec4 color;

void main() { color = vec4(ToLook(seen), Thing); }
#endif
