// People and what they hold and wear, lit for every pixel. Two colours with a sharp border: the first where u is below
// one half, and hair where it is below zero: the second coordinates are then its way from the crown. v is how much they shine; below zero it is cloth, and how deep its creases are, in millimetres.
#include "common.glsl"

#ifdef VERTEX
out vec2 uv;
out vec2 paintPlace;
out vec3 tint;
out vec3 normal;
out vec3 toCamera;
out vec4 fixedPoint; // w: haze
out vec3 movingPoint;
out vec3 place;

uniform vec4 _Swing; // of the lowest hem; w: how far it flies outwards
uniform vec4 _Seat;  // x: loose cloth doesn't hang lower

void main()
{
    mat4 toWorld = ToWorld();
    vec4 world = toWorld * vec4(Vertex, 1.0);
    normal = normalize(mat3(toWorld) * Normal.xyz);
    // Cloth is looser where it is less opaque. It stays outside the body.
    vec3 swing = _Swing.xyz - normal * min(dot(_Swing.xyz, normal), 0.0) * 0.8 + normal * _Swing.w;
    world.xyz += swing * (1.0 - VertexColor.a);
    world.y = VertexColor.a < 1.0 ? max(world.y, _Seat.x) : world.y;
    gl_Position = WorldToClip * world;
    uv = Uv;
    paintPlace = Uv2;
    place = Vertex;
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
in vec3 place; // on the figure as it was modelled: creases go with the cloth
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

uniform sampler2D _Folds; // how steep cloth rises to the side and upwards, and how high it lies

// The normal of a surface that rises by so much from one pixel to the next, to the side and upwards.
vec3 Raised(vec3 normal, vec2 height)
{
    vec3 right = dFdx(toCamera);
    vec3 up = dFdy(toCamera);
    vec3 a = cross(up, normal);
    vec3 b = cross(normal, right);
    float area = dot(right, a);
    return normalize(abs(area) * normal + sign(area) * (height.x * a + height.y * b));
}

// How high strands of hair rise, from -1 to 1, and how steeply from one pixel to the next. They run straight away from
// the crown, thin ones in thicker locks; those that are finer than a pixel aren't seen.
vec3 Strands(vec2 way)
{
    vec2 right = dFdx(way);
    vec2 up = dFdy(way);
    float length2 = max(dot(way, way), 0.0004);
    vec2 turn = vec2(way.x * right.y - way.y * right.x, way.x * up.y - way.y * up.x) / length2;
    float around = atan(way.y, way.x);
    float along = sqrt(length2);
    float pixel = abs(turn.x) + abs(turn.y);
    const vec4 counts = vec4(43.0, 71.0, 134.0, 223.0);
    vec4 seen = clamp(1.6 - counts * (pixel * 0.6), 0.0, 1.0) * vec4(0.3, 0.3, 0.25, 0.15);
    vec4 wave = around * counts + vec4(1.4, 2.4, 3.4, 4.4) * sin(along * 2.3 + around * 5.0 + vec4(0.0, 2.0, 4.0, 6.0));
    return vec3(dot(seen, sin(wave)), dot(seen * counts, cos(wave)) * turn);
}

void main()
{
#ifdef SHADOW_PASS
    color = vec4(1.0);
#else
    float second = clamp((uv.x - 0.5) / max(fwidth(uv.x), 0.0001) + 0.5, 0.0, 1.0);
#ifdef UNTEXTURED
    vec4 paint = vec4(1.0);
#else
    vec4 paint = texture(_MainTex, paintPlace);
#endif
    vec3 surface = ToLight(mix(_Color1.rgb * paint.rgb, _Color2.rgb, max(second, 1.0 - paint.a))) * tint;
    vec3 outwards = normalize(normal);
    float open = 1.0; // less of the sky reaches the cloth between its folds
    if (uv.x < -0.5) {
        vec3 strands = Strands(paintPlace);
        outwards = Raised(outwards, strands.yz * 0.0009);
        surface *= 1.0 + 0.3 * strands.x;
    }
    if (uv.y < 0.0) {
        vec2 cloth = vec2(place.x + place.z * 0.7, place.y);
        vec3 fold = texture(_Folds, cloth * 1.5).rgb;
        vec2 slope = (fold.rg - 0.5) * (uv.y * -0.13);
        outwards = Raised(outwards, vec2(dot(slope, dFdx(cloth)), dot(slope, dFdy(cloth))));
        open = 0.84 + 0.36 * fold.b;
        surface *= 1.0 - 0.2 * surface; // white cloth keeps its folds in the sun
    } else { // what light has gone a little way through, such as skin, comes out warmer
        float grey = dot(surface, vec3(0.4, 0.4, 0.2));
        surface *= 1.0 - 0.12 * grey + vec3(0.5, 0.5, 0.3) * (surface - grey);
    }
    vec3 eye = normalize(toCamera);

    // Light creeps a little around the edge of the shadow, and takes on more of the colour there.
    float facing = dot(outwards, SunDirection.xyz);
    float lit = clamp(facing * 0.85 + 0.15, 0.0, 1.0) * SoftSunlight();
    vec3 sun = SunColor.rgb * lit * mix(sqrt(surface) * surface * 1.25, surface, clamp(facing * 2.0, 0.0, 1.0));
    // The sky is brightest around the sun: also who stands in the shade has a light and a dark side.
    vec3 light = sun + surface * Ambient(outwards) * (open + 0.3 * facing);

    float edge = 1.0 - max(dot(outwards, eye), 0.0);
    light += surface * AmbientSky.rgb * (0.2 - 0.2 * edge); // the court throws light back: who is looked at is no silhouette
    light += AmbientSky.rgb * (edge * edge * edge * 0.30 * (0.6 + 0.4 * outwards.y)) * tint;
    float glint = max(dot(outwards, normalize(eye + SunDirection.xyz)), 0.0);
    glint *= glint * glint * glint;
    light += SunColor.rgb * (glint * glint * glint * glint * max(uv.y, 0.0) * lit);
    light = gl_FrontFacing ? light : uv.y > 0.0 ? vec3(0.016, 0.003, 0.003) : light * 0.4; // inside of a mouth, or of cloth
    color = vec4(ToLook(mix(light, FogColor.rgb, fixedPoint.w)), PartOfThing((uv.x < 0.5 ? 0.0 : 0.4) + (uv.y < 0.0 ? 0.0 : 0.6)));
#endif
}
#endif
