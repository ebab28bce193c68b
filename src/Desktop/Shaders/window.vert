#version 330
uniform float fromTop; // 1 if the rows of what it shows run from the top

noperspective out vec2 place;

// Two triangles over the whole viewport, as far away as can be. A software renderer has a faster way for such a rectangle.
void main()
{
    vec2 corner = vec2(gl_VertexID == 1 || gl_VertexID == 2 || gl_VertexID == 4, gl_VertexID == 2 || gl_VertexID > 3);
    place = vec2(corner.x, abs(fromTop - corner.y));
    gl_Position = vec4(corner * 2.0 - 1.0, 0.99999, 1);
}
