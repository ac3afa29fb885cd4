// The ground with the lines that are painted on it.
#define LINED
#include "court.glsl"
