// What every shader shares: the block of the frame, the attributes of a vertex, light and haze.
layout(std140) uniform Frame
{
    mat4 WorldToClip;
    mat4 WorldToFixedShadow;
    mat4 WorldToMovingShadow;
    vec4 ViewRight;
    vec4 ViewUp;
    vec4 ViewForward;
    vec4 CameraPosition; // w: time
    vec4 SunDirection;   // towards the sun
    vec4 SunColor;
    vec4 AmbientSky;
    vec4 AmbientEquator;
    vec4 AmbientGround;
    vec4 FogColor;
    vec4 FogRange; // start, 1 / length
};

// The alpha of what is opaque, 1 or a number below: things that touch have different ones, and `even.glsl` finds their edges
// by it. Where materials have the same number of their own, no edges between them are smoothed.
uniform float Thing;

// The same for a part of it, which has a number from 0 to 1: parts have edges too. Who has a number of his own has no parts.
float PartOfThing(float part) { return Thing < 1.0 && Thing > 0.54 ? Thing - 0.04 * part : Thing; }

// Colours are stored as they look and reckoned with as light.
vec3 ToLight(vec3 color) { return color * color; }

// The brightest light bends towards white and never reaches it.
vec3 ToLook(vec3 light)
{
    vec3 bright = max(light - 0.6, 0.0);
    return sqrt(light - bright + bright / (1.0 + bright * 2.5));
}

// The light that looks like this.
vec3 FromLook(vec3 look)
{
    vec3 light = look * look;
    vec3 bright = max(light - 0.6, 0.0);
    return light - bright + bright / max(1.0 - bright * 2.5, 0.01);
}

#ifdef VERTEX

layout(location = 0) in vec3 Vertex;
layout(location = 1) in vec4 Normal;
layout(location = 2) in vec4 VertexColor;
layout(location = 3) in vec2 Uv;
layout(location = 4) in vec2 Uv2;

#ifdef SKINNED
layout(location = 5) in vec4 BoneNumbers;
layout(location = 6) in vec4 BoneWeights;
uniform vec4 Bones[192]; // three rows for each

vec4 Row(int row)
{
    ivec4 place = ivec4(BoneNumbers) * 3 + row;
    return Bones[place.x] * BoneWeights.x + Bones[place.y] * BoneWeights.y + Bones[place.z] * BoneWeights.z + Bones[place.w] * BoneWeights.w;
}

mat4 ToWorld() { return transpose(mat4(Row(0), Row(1), Row(2), vec4(0.0, 0.0, 0.0, 1.0))); }
#else
uniform mat4 Place;

mat4 ToWorld() { return Place; }
#endif

#endif

// Light from the whole sky for a surface that looks along the normal.
vec3 Ambient(vec3 normal)
{
    vec3 side = AmbientEquator.rgb;
    return normal.y > 0.0 ? mix(side, AmbientSky.rgb, normal.y) : mix(side, AmbientGround.rgb, -normal.y);
}

float Haze(vec3 world) { return clamp((distance(world, CameraPosition.xyz) - FogRange.x) * FogRange.y, 0.0, 1.0); }

#ifdef FRAGMENT

uniform sampler2DShadow FixedShadows;
uniform sampler2DShadow MovingShadows;

// 1 in full sun, 0 in shadow.
float Sunlight(vec3 fixedPoint, vec3 movingPoint)
{
#ifdef FIXED_SHADOWS_ONLY
    return texture(FixedShadows, fixedPoint);
#else
    return min(texture(FixedShadows, fixedPoint), texture(MovingShadows, movingPoint));
#endif
}

#endif
