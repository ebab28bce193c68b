#version 330

// One triangle over the whole picture, as far away as can be.
void main()
{
    gl_Position = vec4(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1, 0.99999, 1);
}
