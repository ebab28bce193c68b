#version 330
in vec2 place;

uniform sampler2D picture;
uniform float fromTop; // 1 if its rows run from the top

out vec4 result;

void main()
{
    result = texture(picture, vec2(place.x, abs(fromTop - place.y)));
}
