#version 330
uniform sampler2D picture; // of the size of the window

out vec4 result;

void main()
{
    result = texelFetch(picture, ivec2(gl_FragCoord.xy), 0);
}
