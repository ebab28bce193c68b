#version 330
out vec2 place;

// One triangle over the whole viewport, as far away as can be.
void main()
{
    vec2 corner = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
    place = corner;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.99999, 1);
}
