// A dull surface in sun and sky light: colour times texture times vertex colour.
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
#ifndef SHADOW_PASS
    vec3 normal = normalize(mat3(toWorld) * Normal.xyz);
    uv = Uv;
    tint = vec4(ToLight(VertexColor.rgb * _Color.rgb), VertexColor.a * _Color.a);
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

uniform sampler2D _MainTex;

void main()
{
#ifdef SHADOW_PASS
    color = vec4(1.0);
#else
    vec4 surface = texture(_MainTex, uv);
#ifdef CUTOUT
    if (surface.a < 0.5) {
        discard;
    }
#endif
#ifdef NO_SHADOWS
    vec3 light = sun + ambient;
#else
    vec3 light = sun * Sunlight(fixedPoint.xyz, movingPoint) + ambient;
#endif
    vec3 seen = ToLight(surface.rgb) * tint.rgb * light;
    color = vec4(ToLook(mix(seen, FogColor.rgb, fixedPoint.w)), surface.a * tint.a);
#endif
}
#endif
