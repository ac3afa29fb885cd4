// A summer sky: deep blue above, haze at the horizon, a few drifting clouds.
#include "common.glsl"

#ifdef VERTEX
out vec3 direction;

void main()
{
    // The cover ends a little below the horizon.
    float horizon = ViewUp.y > 0.01 ? clamp(-(ViewForward.y + abs(ViewRight.y)) / ViewUp.y - 0.02, -1.0, 1.0) : -1.0;
    vec2 place = vec2(Vertex.x, Vertex.y < 0.0 ? horizon : Vertex.y);
    gl_Position = vec4(place, 1.0, 1.0);
    direction = ViewForward.xyz + ViewRight.xyz * place.x + ViewUp.xyz * place.y;
}
#endif

#ifdef FRAGMENT
in vec3 direction;
out vec4 color;

uniform vec4 _Top;
uniform vec4 _Horizon;
uniform sampler2D _Noise;

void main()
{
    vec3 look = normalize(direction);
    float height = max(look.y, 0.0);
    vec3 sky = mix(ToLight(_Horizon.rgb), ToLight(_Top.rgb), pow(height, 0.6));
    vec2 overhead = look.xz / (height + 0.18) * 0.11 + CameraPosition.w * 0.0015;
    float cloud = texture(_Noise, overhead).g + texture(_Noise, overhead * 3.1).g * 0.35 + texture(_Noise, overhead * 8.7).r * 0.08;
    cloud = smoothstep(0.72, 1.12, cloud) * smoothstep(0.0, 0.12, height);
    vec3 horizon = ToLight(_Horizon.rgb);
    float white = min(1.0, (horizon.r + horizon.g + horizon.b) * 0.5);
    color = vec4(ToLook(mix(sky, vec3(0.98, 0.96, 0.93) * white, cloud * 0.85)), 1.0);
}
#endif
