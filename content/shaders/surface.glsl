// The vertex stage and the light of dull surfaces; a shader that includes it says which colour they have.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec4 tint;
out vec3 sun;
out vec3 ambient;
out vec4 fixedPoint; // w: haze
out vec3 movingPoint;

uniform vec4 _Color;

void main()
{
    mat4 toWorld = ToWorld();
    vec4 world = toWorld * vec4(Vertex, 1.0);
    gl_Position = WorldToClip * world;
    uv = Uv;
#ifndef SHADOW_PASS
    vec3 normal = normalize(mat3(toWorld) * Normal.xyz);
    // Edges are also where steps end, and where another colour begins.
    float side = Thing < 1.0 && normal.y < 0.5 ? 0.98 : 1.0;
    float part = PartOfThing(dot(VertexColor.rgb, vec3(0.4, 0.4, 0.2)));
    tint = vec4(ToLight(VertexColor.rgb * _Color.rgb), VertexColor.a * _Color.a * side * part);
    sun = SunColor.rgb * max(dot(normal, SunDirection.xyz), 0.0);
    ambient = Ambient(normal);
    fixedPoint = vec4((WorldToFixedShadow * world).xyz, Haze(world.xyz));
    movingPoint = (WorldToMovingShadow * world).xyz;
#endif
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 tint;
in vec3 sun;
in vec3 ambient;
in vec4 fixedPoint;
in vec3 movingPoint;
out vec4 color;

// What the eye sees of a surface that reflects this much.
vec3 Lit(vec3 surface)
{
#ifdef NO_SHADOWS
    vec3 light = sun + ambient;
#else
    vec3 light = sun * Sunlight(fixedPoint.xyz, movingPoint) + ambient;
#endif
    return ToLook(mix(surface * light, FogColor.rgb, fixedPoint.w));
}
#endif
