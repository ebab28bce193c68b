#version 330
uniform sampler2D picture;
uniform vec2 corner; // where the copy's first pixel lies in the picture
uniform vec2 texel; // a pixel's size in the copy; y is negative if its rows run from the top

out vec4 result;

vec4 at(vec2 away)
{
    return textureLod(picture, (gl_FragCoord.xy + away - corner) * texel, 0.0);
}

void main()
{
    // The brightness at the pixel's four corners tells how an edge runs through it. In an image without a background the alpha does, too.
    const vec4 bright = vec4(0.3, 0.55, 0.15, 0.5);
    vec4 a = at(vec2(-0.5, -0.5)), b = at(vec2(0.5, -0.5)), c = at(vec2(-0.5, 0.5)), d = at(vec2(0.5, 0.5));
    vec2 along = vec2(dot(a + b - c - d, bright), dot(b + d - a - c, bright));
    if (dot(along, along) < 0.002)
        discard;
    // The flatter a stair, the longer its steps.
    along = normalize(along);
    along *= min(0.5 / (min(abs(along.x), abs(along.y)) + 0.01), 1.6);
    result = (at(along) + at(-along) + at(along * 0.3) + at(along * -0.3)) * 0.25;
}
