// The ground of a tennis court: painted lines that stay sharp at any distance, a surface that was played on, and soft
// shadows. The net stands on z = 0 of the object. What never changes is kept in a picture of the whole ground.
#include "common.glsl"

#ifdef VERTEX
out vec2 court;
out vec3 toCamera;
out vec4 movingPoint; // w: haze
out vec3 fixedPoint;

void main()
{
    vec4 world = ToWorld() * vec4(Vertex, 1.0);
    court = Vertex.xz;
#ifdef KEEP_PASS
    gl_Position = vec4(Uv * 2.0 - 1.0, 0.0, 1.0);
    fixedPoint = (WorldToFixedShadow * world).xyz;
#else
    gl_Position = WorldToClip * world;
    toCamera = CameraPosition.xyz - world.xyz;
    movingPoint = vec4((WorldToMovingShadow * world).xyz, Haze(world.xyz));
#endif
}
#endif

#ifdef FRAGMENT
in vec2 court;
in vec3 toCamera;
in vec4 movingPoint;
in vec3 fixedPoint;
out vec4 color;

uniform sampler2D _Noise; // grain, spots, scratches along u
uniform vec2 _Wall;       // half width and half length between the walls
uniform float _Spots;
uniform float _Stripes;   // of the mower

#ifdef KEEP_PASS
// Light and dark of broad spots and stripes, the spots alone, how much of the sky reaches it, and how much of the sun.
void main()
{
    float spots = texture(_Noise, court.yx * 0.043).g;
    float stripe = clamp(sin(court.y * 2.6438) * 4.0, -1.0, 1.0); // as many as fit from baseline to baseline
    // Less sky reaches the ground at the foot of the walls.
    vec2 fromWall = max(_Wall - abs(court), 0.0);
    float open = 1.0 - 0.55 * exp(-1.6 * min(fromWall.x, fromWall.y));
    // Half of the map's pixels across: the edges melt over some centimetres.
    vec3 aside = vec3(0.9, 0.4, 0.0) / 2048.0;
    float sunlight = texture(FixedShadows, fixedPoint + aside) + texture(FixedShadows, fixedPoint - aside);
    color = vec4(0.5 + (spots - 0.5) * _Spots + stripe * _Stripes, spots, open, sunlight * 0.5);
}
#else
uniform sampler2D _Kept;
uniform vec4 _Inner;      // inside the lines
uniform vec4 _Outer;
uniform vec4 _Worn;       // where players stand
uniform vec4 _Line;
uniform float _Grain;
uniform float _Strokes;   // of the broom, across the court
uniform float _Sheen;     // the sky in it, seen from far away

// How much of a pixel a line covers, that far from its middle.
float Line(float away, float halfWidth, float pixels)
{
    return clamp((halfWidth - away) * pixels + 0.5, 0.0, min(2.0 * halfWidth * pixels, 1.0));
}

void main()
{
    vec2 p = court;
    vec2 pixels = 1.0 / fwidth(p); // in a metre
    vec4 kept = texture(_Kept, p / _Wall * 0.5 + 0.5);
#ifdef PLAIN
    vec3 near = vec3(0.5);
#else
    vec3 near = texture(_Noise, p * 0.61).rgb;
#endif

    // The lines beside the court lie evenly around the middle of the alley.
    vec2 a = abs(p);
    vec2 inside = clamp((vec2(5.485, 11.885) - a) * pixels + 0.5, 0.0, 1.0);
    float sides = Line(abs(abs(a.x - 4.775) - 0.685), 0.025, pixels.x) * inside.y;
    float ends = Line(abs(a.y - 11.835), 0.05, pixels.y) * inside.x;
    float boxes = a.x < 4.115 ? Line(abs(a.y - 6.375), 0.025, pixels.y) : 0.0;
    float middle = a.y < 6.4 || abs(a.y - 11.785) < 0.1 ? Line(a.x, 0.025, pixels.x) : 0.0;
    float lines = max(max(sides, ends), max(boxes, middle));
    vec3 surface = mix(ToLight(_Outer.rgb), ToLight(_Inner.rgb), inside.x * inside.y);

    // Feet wear the ground behind the baselines, most in the middle.
    vec2 spot = vec2(a.x / 4.6, (a.y - 12.3) / 1.5);
    float worn = clamp(1.1 - dot(spot, spot), 0.0, 1.0) * clamp(kept.g * 1.5 + near.g * 0.35 + near.r * 0.2 + near.b * 0.2 - 0.45, 0.0, 1.0);
    surface = mix(surface, ToLight(_Worn.rgb), worn * _Worn.a);
    surface *= 0.5 + kept.r + (near.r - 0.5) * _Grain + (near.g - 0.5) * _Spots * 0.4 + (near.b - 0.5) * _Strokes;

    surface = mix(surface, ToLight(_Line.rgb), lines * (0.93 - 0.25 * _Line.a * near.g - 0.2 * worn * _Worn.a));

    float sunlight = kept.a;
#ifndef FIXED_SHADOWS_ONLY
#ifdef PLAIN
    float moving = texture(MovingShadows, movingPoint.xyz);
#else
    vec3 aside = vec3(0.7 / 1024.0, 0.4 / 2048.0, 0.0);
    float moving = 0.5 * (texture(MovingShadows, movingPoint.xyz + aside) + texture(MovingShadows, movingPoint.xyz - aside));
#endif
    sunlight = min(sunlight, moving);
#endif
    vec3 light = SunColor.rgb * (SunDirection.y * sunlight) + AmbientSky.rgb * kept.b;
    float grazing = 1.0 - toCamera.y * inversesqrt(dot(toCamera, toCamera));
    vec3 sky = AmbientSky.rgb * (grazing * grazing * grazing * _Sheen * kept.b * (0.8 + near.r * 0.4));
    color = vec4(ToLook(mix(surface * light + sky, FogColor.rgb, movingPoint.w)), 1.0);
}
#endif
#endif
