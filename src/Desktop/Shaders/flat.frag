#version 330
in vec2 uv;
in vec4 tint;
in vec4 edge; // x, y: place in the clipping rectangle, -1 to 1; z, w: how sharp its edges are

uniform sampler2D picture;
uniform sampler2D glyphs;

out vec4 result;

void main()
{
    // Glyphs lie two to the right, plain colour four: see QuadVertex.Uv.
    vec4 colour = uv.x < 1.5 ? texture(picture, uv) : uv.x < 3.5 ? texture(glyphs, uv - vec2(2, 0)) : vec4(1);
    vec2 inside = (vec2(1) - abs(edge.xy)) * edge.zw;
    result = colour * tint * clamp(min(inside.x, inside.y), 0.0, 1.0);
}
