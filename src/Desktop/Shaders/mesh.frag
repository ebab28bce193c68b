#version 330
in vec2 uv;
in vec3 normal;
in vec3 seen;
in vec3 colour;

uniform sampler2D picture;
uniform mat4 projection;
uniform vec4 tint;
uniform vec4 shade;
uniform vec4 rim;
uniform vec4 lightLoss; // what the scene's light lacks to white
uniform vec4 fadePlane; // in view space: an unlit surface fades away between this plane and the distance 1 from it
uniform vec4 outlineColour;
uniform float glow;
uniform float leastAlpha;
uniform float shine;  // strength of the ring of light on hair, whose uv lead from root to tip and across a lock
uniform float facets; // 1 lights every triangle as a plane of its own: cut glass, whose contour still needs common normals

out vec4 result;

// Light falls from the viewer's upper left, wherever he stands: every picture of the game is lit that way.
const vec3 light = vec3(-0.374, 0.655, 0.655);

void main()
{
    vec4 texel = texture(picture, uv);
    if (texel.a < leastAlpha)
        discard;
#ifdef CONTOUR
    float alpha = outlineColour.a * tint.a;
    result = vec4(outlineColour.rgb * alpha, alpha);
#else
    vec3 surface = texel.rgb * colour * tint.rgb;
#ifdef LIT
    // A parallel projection sees everything from the front.
    vec3 toEye = projection[3][3] > 0.5 ? vec3(0, 0, 1) : normalize(-seen);
    vec3 facing = normalize(normal);
    if (facets > 0.0)
        facing = mix(facing, normalize(cross(dFdx(seen), dFdy(seen))), facets);
    if (dot(facing, toEye) < 0.0)
        facing = -facing;
    float lit = smoothstep(-0.035, 0.035, dot(facing, light) - 0.06);
    if (shine > 0.0)
    {
        float across = uv.y * uv.y, width = 0.042 * (1.0 - across * 1.2);
        float ring = smoothstep(width, width - 0.012, abs(uv.x - 0.52 - 0.05 * across)) * step(0.0, width);
        surface = mix(surface, vec3(0.86, 1, 1) * texel.a, ring * shine * (0.2 + 0.8 * lit));
    }
    surface *= mix(shade.rgb, vec3(1), lit) * (1.0 - lightLoss.rgb);
    surface += rim.rgb * rim.a * lit * texel.a * pow(1.0 - max(dot(facing, toEye), 0.0), 3.0);
#endif
    result = vec4(surface * tint.a, glow > 0.5 ? 0.0 : texel.a * tint.a);
#ifndef LIT
    result *= clamp(1.0 - dot(fadePlane, vec4(seen, 1)), 0.0, 1.0);
#endif
#endif
}
