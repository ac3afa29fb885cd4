// The ground of a tennis court: painted lines that stay sharp at any distance, a surface that was played on, and soft
// shadows. Everything is reckoned from the place in the world; the net stands on z = 0.
#include "common.glsl"

#ifdef VERTEX
out vec3 place; // w: haze
out float haze;
out vec3 fixedPoint;
out vec3 movingPoint;

void main()
{
    vec4 world = ToWorld() * vec4(Vertex, 1.0);
    gl_Position = WorldToClip * world;
    place = world.xyz;
    haze = Haze(world.xyz);
    fixedPoint = (WorldToFixedShadow * world).xyz;
    movingPoint = (WorldToMovingShadow * world).xyz;
}
#endif

#ifdef FRAGMENT
in vec3 place;
in float haze;
in vec3 fixedPoint;
in vec3 movingPoint;
out vec4 color;

uniform sampler2D _Noise; // grain, spots, scratches along u
uniform vec4 _Inner;      // inside the lines
uniform vec4 _Outer;
uniform vec4 _Worn;       // where players stand
uniform vec4 _Line;
uniform float _Grain;
uniform float _Spots;
uniform float _Strokes;   // of the broom, across the court
uniform float _Stripes;   // of the mower
uniform float _Sheen;     // the sky in it, seen from far away
uniform vec2 _Wall;       // half width and half length between the walls

// How much of the pixel, `size` wide around `x`, lies between the two edges.
float Covered(float x, float size, float from, float to)
{
    return clamp((min(x + size * 0.5, to) - max(x - size * 0.5, from)) / size, 0.0, 1.0);
}

float Lines(vec2 p, vec2 size)
{
    vec2 a = abs(p);
    float halfCourt = Covered(a.y, size.y, -1.0, 11.885);
    float serviceBox = Covered(a.y, size.y, -1.0, 6.4);
    float insideSingles = Covered(a.x, size.x, -1.0, 4.115);
    float insideDoubles = Covered(a.x, size.x, -1.0, 5.485);
    float lines = halfCourt * (Covered(a.x, size.x, 4.065, 4.115) + Covered(a.x, size.x, 5.435, 5.485));
    lines = max(lines, insideDoubles * Covered(a.y, size.y, 11.785, 11.885));
    lines = max(lines, insideSingles * Covered(a.y, size.y, 6.35, 6.4));
    lines = max(lines, serviceBox * Covered(p.x, size.x, -0.025, 0.025));
    return max(lines, Covered(p.x, size.x, -0.025, 0.025) * Covered(a.y, size.y, 11.685, 11.885));
}

float SoftSunlight()
{
    // Half of each map's pixels across: the edges melt over some centimetres.
    vec2 far = vec2(0.9 / 2048.0, 0.4 / 2048.0);
    float fixedLight = texture(FixedShadows, fixedPoint + vec3(far, 0.0)) + texture(FixedShadows, fixedPoint - vec3(far, 0.0));
    vec2 near = vec2(0.7 / 1024.0, 0.4 / 2048.0);
    float movingLight = texture(MovingShadows, movingPoint + vec3(near, 0.0)) + texture(MovingShadows, movingPoint - vec3(near, 0.0));
    return min(fixedLight, movingLight) * 0.5;
}

void main()
{
    vec2 p = place.xz;
    vec2 size = fwidth(p);
    vec3 near = texture(_Noise, p * 0.61).rgb;
    vec3 far = texture(_Noise, p.yx * 0.043).rgb;

    vec2 a = abs(p);
    float inside = Covered(a.x, size.x, -1.0, 5.485) * Covered(a.y, size.y, -1.0, 11.885);
    vec3 surface = mix(ToLight(_Outer.rgb), ToLight(_Inner.rgb), inside);

    // Feet wear the ground behind the baselines, most in the middle.
    vec2 spot = vec2(a.x / 4.6, (a.y - 12.3) / 1.5);
    float worn = clamp(1.1 - dot(spot, spot), 0.0, 1.0) * clamp(far.g * 1.5 + near.g * 0.35 + near.r * 0.2 + near.b * 0.2 - 0.45, 0.0, 1.0);
    surface = mix(surface, ToLight(_Worn.rgb), worn * _Worn.a);

    float stripe = clamp(sin(p.y * 2.6438) * 0.5 / (size.y + 0.1), -1.0, 1.0); // as many as fit from baseline to baseline
    surface *= 1.0 + (near.r - 0.5) * _Grain + (far.g - 0.5) * _Spots + (near.g - 0.5) * _Spots * 0.4 + (near.b - 0.5) * _Strokes + stripe * _Stripes;

    float lines = Lines(p, size) * (0.93 - 0.25 * _Line.a * near.g - 0.2 * worn * _Worn.a);
    surface = mix(surface, ToLight(_Line.rgb), lines);

    // Less sky reaches the ground at the foot of the walls.
    vec2 fromWall = max(_Wall - a, 0.0);
    float open = 1.0 - 0.55 * exp(-1.6 * min(fromWall.x, fromWall.y));

    vec3 light = SunColor.rgb * SunDirection.y * SoftSunlight() + AmbientSky.rgb * open;
    vec3 toCamera = CameraPosition.xyz - place;
    float grazing = 1.0 - toCamera.y * inversesqrt(dot(toCamera, toCamera));
    vec3 sky = AmbientSky.rgb * (grazing * grazing * grazing * _Sheen * open * (0.8 + near.r * 0.4));
    color = vec4(ToLook(mix(surface * light + sky, FogColor.rgb, haze)), 1.0);
}
#endif
