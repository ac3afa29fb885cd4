// Polished metal: it mirrors sky, stands and ground, and the sun glitters on it. Where the texture is clear, it is engraved.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec3 tint;
out vec3 normal;
out vec3 toCamera;

uniform vec4 _Color;

void main()
{
    mat4 toWorld = ToWorld();
    vec4 world = toWorld * vec4(Vertex, 1.0);
    gl_Position = WorldToClip * world;
    uv = Uv;
    tint = ToLight(VertexColor.rgb * _Color.rgb);
    normal = mat3(toWorld) * Normal.xyz;
    toCamera = CameraPosition.xyz - world.xyz;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec3 tint;
in vec3 normal;
in vec3 toCamera;
out vec4 color;

void main()
{
#ifdef SHADOW_PASS
    color = vec4(1.0);
#else
    vec3 outwards = normalize(normal);
    vec3 eye = normalize(toCamera);
    vec3 mirrored = reflect(-eye, outwards);
    vec3 sky = mix(FogColor.rgb * 1.35, AmbientSky.rgb * 1.3, clamp(mirrored.y * 1.5 - 0.2, 0.0, 1.0));
    // Silver stays silver, also above clay.
    vec3 ground = mix(AmbientGround.rgb, vec3(dot(AmbientGround.rgb, vec3(0.4, 0.4, 0.2))), 0.6) * (2.3 + 1.9 * mirrored.y);
    // The stands lie dark between the two.
    vec3 around = mix(ground, AmbientEquator.rgb * 0.45, smoothstep(-0.22, -0.05, mirrored.y));
    around = mix(around, sky, smoothstep(0.16, 0.30, mirrored.y));
    // Lit and shady sides of the stadium stand beside each other.
    around *= 0.95 + 1.5 * smoothstep(0.1, 0.75, sin(atan(mirrored.x, mirrored.z) * 3.0 + 0.8));
    float glint = max(dot(mirrored, SunDirection.xyz), 0.0);
    glint *= glint;
    glint *= glint;
    glint *= glint;
    float edge = 1.0 - max(dot(outwards, eye), 0.0);
    vec3 light = (around + SunColor.rgb * (0.16 * glint + 1.6 * glint * glint * glint * glint)) * mix(tint, vec3(1.0), edge * edge * edge * 0.5);
    light += tint * SunColor.rgb * max(dot(outwards, SunDirection.xyz), 0.0) * 0.16;
    color = vec4(ToLook(light), Thing);
#endif
}
#endif
