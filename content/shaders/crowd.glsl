// What the people on the stands do, whether they are painted or modelled. By a number of his own, from 0 to 1, each joins in
// earlier or later than others.
uniform vec4 _Mood;  // shares of all people: clapping, standing, cheering of those, sighing
uniform float _Watching; // share of those who follow the ball
uniform vec4 _Ball;  // x and z now, and a moment ago

vec4 Whims(float own) { return fract(own * vec4(13.0, 31.7, 17.1, 41.9)); } // to compare the mood with
bool Watches(float own) { return fract(own * 23.3) < _Watching; }

// Poses, in the order in which they are made. The first five turn the head, from far to the left on.
const float Clapping = 5.0;
const float Standing = 7.0;
const float Cheering = 9.0;
const float Sighing = 10.0;

// How far ahead of him and to his right the ball is.
vec2 WayToBall(float own)
{
    vec2 way = mix(_Ball.xy, _Ball.zw, fract(own * 7.9)) - Vertex.xz;
    return vec2(dot(way, Normal.xz), dot(way, vec2(Normal.z, -Normal.x)));
}

// Where he looks who doesn't care for it: at a neighbour, or at the court. Another number, another whim.
float Glance(float own, float number)
{
    float whim = fract((number + 1.0) * 0.618 + own * 53.0);
    return whim < 0.25 ? 0.0 : whim < 0.35 ? 1.0 : whim < 0.65 ? 2.0 : whim < 0.75 ? 3.0 : 4.0;
}
float GlanceTime(float own) { return CameraPosition.w * 0.4 + own * 9.0; }
