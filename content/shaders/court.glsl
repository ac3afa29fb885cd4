// The ground of a tennis court: a surface that was played on, painted lines that stay sharp at any distance, and soft
// shadows. The net stands on z = 0 of the object. What never changes is kept in a picture of the whole ground, as it looks
// in its light; only near the lines, and where players are, there is more to reckon.
#include "common.glsl"

uniform float _Sheen; // the sky in it, seen from far away

#ifdef VERTEX
out vec2 court;
out vec2 uv;
out vec4 veil; // sky and haze over it; w: how much of its own light comes through
out vec3 movingPoint;
out vec3 fixedPoint;
flat out vec3 shaded; // how much darker the ground looks without the sun

void main()
{
    vec4 world = ToWorld() * vec4(Vertex, 1.0);
    court = Vertex.xz;
    uv = Uv;
#ifdef KEEP_PASS
    gl_Position = vec4(Uv * 2.0 - 1.0, 0.0, 1.0);
    fixedPoint = (WorldToFixedShadow * world).xyz;
#else
    gl_Position = WorldToClip * world;
    movingPoint = (WorldToMovingShadow * world).xyz;
    float grazing = 1.0 - normalize(CameraPosition.xyz - world.xyz).y;
    float haze = Haze(world.xyz);
    // As it looks on ground that reflects a quarter of the light.
    vec3 sky = AmbientSky.rgb * inversesqrt(SunColor.rgb * SunDirection.y + AmbientSky.rgb) * (grazing * grazing * grazing * _Sheen);
    shaded = 1.0 - sqrt(AmbientSky.rgb / (SunColor.rgb * SunDirection.y + AmbientSky.rgb));
    veil = vec4(mix(sky, ToLook(FogColor.rgb), haze), 1.0 - haze);
#endif
}
#endif

#ifdef FRAGMENT
in vec2 court;
in vec2 uv;
in vec4 veil;
in vec3 movingPoint;
in vec3 fixedPoint;
flat in vec3 shaded;
out vec4 color;

uniform sampler2D _Noise; // grain, spots, scratches along u
uniform float _Grain;
uniform float _Spots;
uniform float _Strokes; // of the broom, across the court

// How much lighter the small things in the noise make the ground.
float Fine(vec3 near) { return near.r * _Grain + near.g * _Spots * 0.4 + near.b * _Strokes; }

#ifdef KEEP_PASS
uniform vec4 _Inner; // inside the lines
uniform vec4 _Outer;
uniform vec4 _Worn;  // where players stand
uniform vec2 _Wall;  // half width and half length between the walls
uniform float _Stripes; // of the mower

// How it looks, and how much of the sun reaches it.
void main()
{
    vec2 a = abs(court);
    vec3 near = texture(_Noise, court * 0.61).rgb;
    float spots = texture(_Noise, court.yx * 0.043).g;
    vec3 surface = a.x < 5.46 && a.y < 11.83 ? ToLight(_Inner.rgb) : ToLight(_Outer.rgb); // changes below the lines
    // Feet wear the ground behind the baselines, most in the middle.
    vec2 spot = vec2(a.x / 4.6, (a.y - 12.3) / 1.5);
    float worn = clamp(1.1 - dot(spot, spot), 0.0, 1.0) * clamp(spots * 1.5 + dot(near, vec3(0.2, 0.35, 0.2)) - 0.45, 0.0, 1.0);
    surface = mix(surface, ToLight(_Worn.rgb), worn * _Worn.a);
    float stripe = clamp(sin(court.y * 2.6438) * 4.0, -1.0, 1.0); // as many as fit from baseline to baseline
    surface *= 1.0 + (spots - 0.5) * _Spots + stripe * _Stripes + Fine(near - 0.5);

    // Less sky reaches the ground at the foot of the walls.
    vec2 fromWall = max(_Wall - a, 0.0);
    float open = 1.0 - 0.55 * exp(-1.6 * min(fromWall.x, fromWall.y));
    // Half of the map's pixels across: the edges melt over some centimetres.
    vec3 aside = vec3(0.9, 0.4, 0.0) / float(textureSize(FixedShadows, 0).x);
    float sunlight = 0.5 * (texture(FixedShadows, fixedPoint + aside) + texture(FixedShadows, fixedPoint - aside));
    color = vec4(ToLook(surface * (SunColor.rgb * (SunDirection.y * sunlight) + AmbientSky.rgb * open)), sunlight);
}
#else
uniform sampler2D _Kept;
uniform vec4 _Line;

#ifdef LINED
// How much of a pixel a line covers, that far from its middle.
float Line(float away, float halfWidth, float pixels)
{
    return clamp((halfWidth - away) * pixels + 0.5, 0.0, min(2.0 * halfWidth * pixels, 1.0));
}

float Lines()
{
    vec2 a = abs(court);
    vec2 pixels = 1.0 / fwidth(court); // in a metre
    // The lines beside the court lie evenly around the middle of the alley.
    vec2 inside = clamp((vec2(5.485, 11.885) - a) * pixels + 0.5, 0.0, 1.0);
    float sides = Line(abs(abs(a.x - 4.775) - 0.685), 0.025, pixels.x) * inside.y;
    float ends = Line(abs(a.y - 11.835), 0.05, pixels.y) * inside.x;
    float boxes = a.x < 4.115 ? Line(abs(a.y - 6.375), 0.025, pixels.y) : 0.0;
    float middle = a.y < 6.4 || abs(a.y - 11.785) < 0.1 ? Line(a.x, 0.025, pixels.x) : 0.0;
    return max(max(sides, ends), max(boxes, middle)) * (0.93 - 0.25 * _Line.a * texture(_Noise, court * 0.61).g);
}
#endif

void main()
{
#ifdef CLOSE
    vec4 kept = texture(_Kept, uv, -1.0);
#else
    vec4 kept = texture(_Kept, uv);
#endif
    vec3 look = kept.rgb;
#ifdef CLOSE
    // What was too fine for the kept picture.
    look *= 1.0 + 0.5 * Fine(texture(_Noise, court * 0.61).rgb - textureLod(_Noise, court * 0.61, 2.0).rgb);
#endif
    float sunlight = kept.a;
    vec3 sun = SunColor.rgb * SunDirection.y;
#ifndef FIXED_SHADOWS_ONLY
    sunlight = min(sunlight, texture(MovingShadows, movingPoint));
    look *= 1.0 - shaded * (kept.a - sunlight);
#endif
#ifdef LINED
    look = ToLook(mix(FromLook(look), ToLight(_Line.rgb) * (sun * sunlight + AmbientSky.rgb), Lines()));
#endif
    color = vec4(look * veil.w + veil.rgb, 1.0);
}
#endif
#endif
