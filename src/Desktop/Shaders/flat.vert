#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 clip;

uniform mat4 toScreen;

#ifdef LEVEL // nothing is tilted away from the viewer
#define EVENLY noperspective
#else
#define EVENLY
#endif
EVENLY out vec2 uv;
EVENLY out vec4 tint;
#ifdef FADES
out vec4 edge;
#endif

void main()
{
    uv = place;
    tint = colour;
#ifdef FADES
    edge = clip;
#endif
    gl_Position = toScreen * vec4(position, 1);
}
