#version 330
uniform sampler2D picture;
uniform vec2 corner; // where the picture lies in the window

out vec4 result;

void main()
{
    result = texelFetch(picture, ivec2(gl_FragCoord.xy - corner), 0);
}
