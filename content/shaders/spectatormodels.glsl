// People on the seats that are seen from near, as solid figures. Where a corner of a body is in each pose stands in a
// texture; between two poses it goes straight from one to the other.
#include "common.glsl"

#ifdef VERTEX
#include "crowd.glsl"

out vec2 paintPlace;
out vec3 tint;
out vec3 light;
out float haze;

uniform vec4 _MoodBefore; // a moment ago: nobody gets up at once
uniform highp sampler2D _Corners;
uniform float _CornerCount; // in one pose of everybody
uniform highp sampler2DShadow FixedShadows;

struct Corner
{
    vec3 place; // to his right, up, ahead
    vec3 normal;
};

Corner Between(Corner from, Corner to, float share) { return Corner(mix(from.place, to.place, share), mix(from.normal, to.normal, share)); }

Corner Stored(float pose)
{
    int pixel = int(Uv2.x + pose * _CornerCount) * 2;
    int width = textureSize(_Corners, 0).x;
    ivec2 at = ivec2(pixel % width, pixel / width);
    vec4 coarse = texelFetch(_Corners, at, 0);
    vec4 fine = texelFetch(_Corners, at + ivec2(1, 0), 0);
    float around = (coarse.a - 0.5) * 6.2832;
    float up = fine.a * 2.0 - 1.0;
    float aside = sqrt(max(1.0 - up * up, 0.0));
    return Corner((coarse.rgb * 256.0 + fine.rgb) * (4.0 / 257.0) - vec3(2.0, 1.0, 2.0), vec3(sin(around) * aside, up, cos(around) * aside));
}

Corner Posed(float pose)
{
    Corner corner = Stored(floor(pose));
    return fract(pose) > 0.0 ? Between(corner, Stored(floor(pose) + 1.0), fract(pose)) : corner;
}

// How far he has come in what a share of the people do.
float Joined(float whim, float now, float before)
{
    if ((whim < now) == (whim < before)) {
        return whim < now ? 1.0 : 0.0;
    }
    return clamp((now > before ? now - whim : whim - before) / (now - before), 0.0, 1.0);
}

float Look(float own)
{
    if (Watches(own)) {
        vec2 way = WayToBall(own);
        return clamp(2.0 + atan(way.y, way.x) * 2.0, 0.0, 4.0);
    }
    float time = GlanceTime(own);
    return mix(Glance(own, floor(time) - 1.0), Glance(own, floor(time)), smoothstep(0.0, 0.14, fract(time)));
}

void main()
{
    float own = Uv2.y;
    float time = CameraPosition.w;
    vec4 whims = Whims(own);
    float beat = 0.5 + 0.5 * sin((time * (1.9 + own) + own * 7.0) * 6.2832);
    float standing = Joined(whims.y, _Mood.y, _MoodBefore.y);
    Corner corner;
    if (standing < 1.0) {
        float clapping = Joined(whims.x, _Mood.x, _MoodBefore.x);
        float sighing = Joined(whims.w, _Mood.w, _MoodBefore.w);
        corner = clapping < 1.0 ? Posed(Look(own)) : Posed(Clapping + beat);
        if (clapping > 0.0 && clapping < 1.0) {
            corner = Between(corner, Posed(Clapping + beat), clapping);
        } else if (clapping == 0.0 && sighing > 0.0) {
            corner = Between(corner, Stored(Sighing), sighing);
        }
    }
    if (standing > 0.0) {
        float cheering = Joined(whims.z, _Mood.z, _MoodBefore.z);
        Corner upright = cheering < 1.0 ? Posed(Standing + beat) : Stored(Cheering);
        if (cheering > 0.0 && cheering < 1.0) {
            upright = Between(upright, Stored(Cheering), cheering);
        }
        upright.place.y += cheering * abs(sin(time * (5.5 + own) + own * 40.0)) * 0.14;
        upright.place.z += 0.3; // a step away from the chair
        corner = standing < 1.0 ? Between(corner, upright, standing) : upright;
    }
    // Nobody sits quite still.
    corner.place.x += corner.place.y * (0.016 * sin(time * (0.6 + own) + own * 80.0) + 0.008 * sin(time * 2.3 + own * 33.0));

    mat3 turn = mat3(Normal.z, 0.0, -Normal.x, 0.0, 1.0, 0.0, Normal.x, 0.0, Normal.z);
    vec3 world = Vertex + turn * corner.place * (0.92 + 0.14 * fract(own * 3.7));
    gl_Position = WorldToClip * vec4(world, 1.0);
    paintPlace = Uv;
    tint = VertexColor.rgb;

    vec3 normal = normalize(turn * corner.normal);
    float sunlight = textureLod(FixedShadows, (WorldToFixedShadow * vec4(Vertex + vec3(0.0, 0.9, 0.0), 1.0)).xyz, 0.0);
    light = SunColor.rgb * (max(dot(normal, SunDirection.xyz), 0.0) * sunlight) + Ambient(normal);
    haze = Haze(Vertex);
}
#endif

#ifdef FRAGMENT
in vec2 paintPlace;
in vec3 tint;
in vec3 light;
in float haze;
out vec4 color;

uniform sampler2D _MainTex; // faces; where it is clear there are brows

void main()
{
    vec4 paint = texture(_MainTex, paintPlace);
    vec3 surface = paintPlace.x < 0.0 ? tint : mix(vec3(0.2, 0.14, 0.1), tint * paint.rgb, paint.a);
    color = vec4(ToLook(mix(ToLight(surface) * light, FogColor.rgb, haze)), Thing);
}
#endif
