// The ground for slow devices: without its grain, and with harder shadows.
#define PLAIN
#include "court.glsl"
