// Brings a picture that was drawn with fewer pixels to the screen's size, and finishes it if nothing else has.
#include "finish.glsl"

#ifdef FRAGMENT
uniform float _IsFinished;

void main()
{
    vec3 look = texture(_MainTex, uv).rgb;
    color = _IsFinished > 0.5 ? vec4(look, 1.0) : Finished(look);
}
#endif
