#version 330
#ifdef LEVEL
#define EVENLY noperspective
#else
#define EVENLY
#endif
EVENLY in vec2 uv;
EVENLY in vec4 tint;
#ifdef FADES
in vec4 edge; // x, y: place in the clipping rectangle, -1 to 1; z, w: how sharp its edges are
#endif

uniform sampler2D picture;
uniform sampler2D glyphs;

out vec4 result;

void main()
{
#ifdef COLOUR_ONLY
    result = tint;
#elif defined(PICTURE_ONLY)
    result = tint * texture(picture, uv);
#else
    // Glyphs lie two to the right, plain colour four: see QuadVertex.Uv.
    result = tint * (uv.x < 1.5 ? texture(picture, uv) : uv.x < 3.5 ? texture(glyphs, uv - vec2(2, 0)) : vec4(1));
#endif
#ifdef FADES
    vec2 inside = (vec2(1) - abs(edge.xy)) * edge.zw;
    result *= clamp(min(inside.x, inside.y), 0.0, 1.0);
#endif
}
