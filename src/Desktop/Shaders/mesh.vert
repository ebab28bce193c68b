#version 330
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 direction;
layout(location = 2) in vec2 place;
layout(location = 3) in vec4 paint;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;

uniform mat4 toView;
uniform mat4 projection;
uniform vec4 palette[192]; // three rows for each bone
uniform float bends;
uniform vec4 uvArea;       // size and offset of the part of the texture that is shown
uniform float outlineBehind; // moves the contour away from the viewer, so that only the outermost of a figure shows
uniform float ahead;       // a surface shows through whatever lies less than this far before it
uniform vec2 outline;      // width across and up, as parts of the picture

out vec2 uv;
out vec3 normal;
out vec3 seen;
out vec3 colour;

void main()
{
    vec4 point = vec4(position, 1);
    vec4 facing = vec4(direction, 0);
    if (bends > 0.5 && weights.x > 0.0)
    {
        vec4 x = vec4(0), y = vec4(0), z = vec4(0);
        for (int i = 0; i < 4; i++)
        {
            int row = int(bones[i]) * 3;
            x += palette[row] * weights[i];
            y += palette[row + 1] * weights[i];
            z += palette[row + 2] * weights[i];
        }
        point.xyz = vec3(dot(x, point), dot(y, point), dot(z, point));
        facing.xyz = vec3(dot(x, facing), dot(y, facing), dot(z, facing));
    }
    seen = (toView * point).xyz;
    normal = normalize((toView * facing).xyz);
    uv = place * uvArea.xy + uvArea.zw;
    colour = paint.rgb;
    gl_Position = projection * vec4(seen, 1);
#ifdef CONTOUR
    // Pushed out by a width on the screen, so near and far figures have the same contour.
    vec2 way = vec2(projection[0][0], projection[1][1]) * normal.xy / outline;
    gl_Position.xy += way / max(length(way), 0.2 / outline.y) * outline * paint.a * gl_Position.w;
    gl_Position.z += 0.0004 * gl_Position.w;
    float away = outlineBehind;
#else
    float away = -ahead;
#endif
    if (away != 0.0)
    {
        vec4 moved = projection * vec4(seen * (1.0 + away / length(seen)), 1);
        gl_Position.z = moved.z / moved.w * gl_Position.w;
    }
}
