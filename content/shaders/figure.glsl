// People and what they hold and wear, lit for every pixel. Two colours with a sharp border: the first where u is below
// one half. v is how much they shine.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec2 paintPlace;
out vec3 tint;
out vec3 normal;
out vec3 toCamera;
out vec4 fixedPoint; // w: haze
out vec3 movingPoint;

uniform vec4 _Swing; // of the lowest hem; w: how far it flies outwards

void main()
{
    mat4 toWorld = ToWorld();
    vec4 world = toWorld * vec4(Vertex, 1.0);
    normal = normalize(mat3(toWorld) * Normal.xyz);
    // Cloth is looser where it is less opaque. It stays outside the body.
    vec3 swing = _Swing.xyz - normal * min(dot(_Swing.xyz, normal), 0.0) * 0.8 + normal * _Swing.w;
    world.xyz += swing * (1.0 - VertexColor.a);
    gl_Position = WorldToClip * world;
    uv = Uv;
    paintPlace = Uv2;
#ifndef SHADOW_PASS
    tint = ToLight(VertexColor.rgb);
    toCamera = CameraPosition.xyz - world.xyz;
    // Their own shadows are coarse: they begin a little off the surface.
    vec4 lifted = world + vec4(normal * 0.02 + SunDirection.xyz * 0.03, 0.0);
    fixedPoint = vec4((WorldToFixedShadow * lifted).xyz, Haze(world.xyz));
    movingPoint = (WorldToMovingShadow * lifted).xyz;
#endif
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec2 paintPlace;
in vec3 tint;
in vec3 normal;
in vec3 toCamera;
in vec4 fixedPoint;
in vec3 movingPoint;
out vec4 color;

uniform vec4 _Color1;
uniform vec4 _Color2;
uniform sampler2D _MainTex; // tints the first colour; where it is clear, the second one shows

float SoftSunlight()
{
#ifdef NO_SHADOWS
    return 1.0;
#else
    vec2 size = 0.8 / vec2(textureSize(MovingShadows, 0));
    float moving = texture(MovingShadows, movingPoint + vec3(size.x, 0.0, 0.0)) + texture(MovingShadows, movingPoint - vec3(size.x, 0.0, 0.0)) +
                   texture(MovingShadows, movingPoint + vec3(0.0, size.y, 0.0)) + texture(MovingShadows, movingPoint - vec3(0.0, size.y, 0.0));
    return min(texture(FixedShadows, fixedPoint.xyz), moving * 0.25);
#endif
}

void main()
{
#ifdef SHADOW_PASS
    color = vec4(1.0);
#else
    float second = clamp((uv.x - 0.5) / max(fwidth(uv.x), 0.0001) + 0.5, 0.0, 1.0);
    vec4 paint = texture(_MainTex, paintPlace);
    vec3 surface = ToLight(mix(_Color1.rgb * paint.rgb, _Color2.rgb, max(second, 1.0 - paint.a))) * tint;
    vec3 outwards = normalize(normal);
    vec3 eye = normalize(toCamera);

    // Light creeps a little around the edge of the shadow, and takes on more of the colour there.
    float facing = dot(outwards, SunDirection.xyz);
    float lit = clamp(facing * 0.85 + 0.15, 0.0, 1.0) * SoftSunlight();
    vec3 sun = SunColor.rgb * lit * mix(sqrt(surface) * surface * 1.25, surface, clamp(facing * 2.0, 0.0, 1.0));
    vec3 light = sun + surface * Ambient(outwards);

    float edge = 1.0 - max(dot(outwards, eye), 0.0);
    light += AmbientSky.rgb * (edge * edge * edge * 0.30 * (0.6 + 0.4 * outwards.y)) * tint;
    float glint = max(dot(outwards, normalize(eye + SunDirection.xyz)), 0.0);
    glint *= glint * glint * glint;
    light += SunColor.rgb * (glint * glint * glint * glint * uv.y * lit);
    color = vec4(ToLook(mix(light, FogColor.rgb, fixedPoint.w)), 1.0);
#endif
}
#endif
