// A calm sea in the colour of the mesh: ripples run over it, the sky shines in it, and the sun glitters.
#include "common.glsl"

#ifdef VERTEX
out vec3 world;
out vec3 tint;

void main()
{
    vec4 place = ToWorld() * vec4(Vertex, 1.0);
    gl_Position = WorldToClip * place;
    world = place.xyz;
    tint = ToLight(VertexColor.rgb);
}
#endif

#ifdef FRAGMENT
in vec3 world;
in vec3 tint;
out vec4 color;

uniform sampler2D _Noise;

void main()
{
    vec3 toEye = CameraPosition.xyz - world;
    float away = length(toEye);
    vec2 drift = vec2(0.9, 0.4) * CameraPosition.w;
    float swell = texture(_Noise, (world.xz + drift) * 0.007).g;
    float ripples = texture(_Noise, (world.xz * vec2(0.6, 1.7) - drift * 1.7) * 0.024).g;
    float wave = swell + ripples - 1.0;

    // The flatter one looks at it, the more of the sky is seen.
    float sky = pow(1.0 - clamp(toEye.y / away + wave * 0.12, 0.0, 1.0), 5.0);
    vec3 light = SunColor.rgb * max(SunDirection.y, 0.0) + AmbientSky.rgb;
    vec3 water = mix(tint * light * (0.62 + wave * 0.3), FogColor.rgb, sky * 0.5);
    vec3 mirrored = normalize(reflect(-toEye / away, normalize(vec3(wave * 0.3, 1.0, (swell - ripples) * 0.3))));
    water += SunColor.rgb * pow(max(dot(mirrored, SunDirection.xyz), 0.0), 90.0) * 0.8;
    color = vec4(ToLook(mix(water, FogColor.rgb, Haze(world))), 1.0);
}
#endif
