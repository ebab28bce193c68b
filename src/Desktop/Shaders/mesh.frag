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
uniform vec4 veil;      // a premultiplied colour that lies over the finished surface
uniform vec4 outlineColour;
uniform float glow;
uniform float leastAlpha;
uniform float shine;  // of HAIR, whose uv lead from root to tip and across a lock: strength of the ring of light
uniform float facets; // of GLASS: 1 lights every triangle as a plane of its own; its contour still needs common normals
uniform float planes; // how much farther the shade reaches towards the light; behind its usual edge it is then deeper
uniform vec4 _P0;     // of an ENDLESS unlit picture: x, y: the parts around its middle that are seen and that fade in; w: how far
uniform float lines;  // strength of the inner lines: in deep shade where a surface turns away, and pale along the locks of hair

out vec4 result;

// Light falls from the viewer's upper left, wherever he stands: every picture of the game is lit that way.
const vec3 light = vec3(-0.374, 0.655, 0.655);

// From 1 at the low edge to 0 at the high one. Drivers may do as they like with a smoothstep whose edges are the other way round.
float falls(float low, float high, float x)
{
    return 1.0 - smoothstep(low, high, x);
}

void main()
{
#ifdef ENDLESS
    vec4 texel = mix(texture(picture, (uv - 0.5) * _P0.x + 0.5), texture(picture, (uv - 0.5) * _P0.y + 0.5), _P0.w);
#else
    vec4 texel = texture(picture, uv);
#endif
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
#ifdef GLASS
    facing = mix(facing, normalize(cross(dFdx(seen), dFdy(seen))), facets);
#endif
    if (dot(facing, toEye) < 0.0)
        facing = -facing;
    float toLight = dot(facing, light) - 0.06, front = dot(facing, toEye);
    float lit = smoothstep(-0.02, 0.02, toLight - planes);
    float deep = planes > 0.0 ? 0.4 * falls(-0.02, 0.02, toLight + 0.12) : 0.0;
#ifdef HAIR
    float across = abs(uv.y), width = 0.062 - 0.036 * across;
    float ring = falls(width - 0.006, width, abs(uv.x - 0.53 + 0.02 * across));
    float seam = lines * falls(0.0, 1.4 * fwidth(uv.y) + 0.001, 1.0 - across) * smoothstep(0.3, 0.7, uv.x);
    surface = mix(surface, surface * 0.55 + 0.56 * texel.a, max(ring * shine, seam * 0.8) * (0.4 + 0.6 * lit));
#else
    // About two pixels wide on a limb, and never a patch on something flat that is seen from its edge.
    float width = min(0.46, 0.14 + 4.0 * fwidth(front));
    float line = lines * falls(width - 0.05, width + 0.05, front);
    lit *= 1.0 - line;
    deep = max(deep, line);
#endif
    surface *= mix(shade.rgb, vec3(1), lit) * mix(vec3(1), shade.rgb, deep) * (1.0 - lightLoss.rgb);
    float aside = 1.0 - min(front, 1.0);
    surface += rim.rgb * rim.a * lit * texel.a * aside * aside * aside;
#endif
    result = vec4(surface * tint.a, glow > 0.5 ? 0.0 : texel.a * tint.a);
#ifndef LIT
    result *= clamp(1.0 - dot(fadePlane, vec4(seen, 1)), 0.0, 1.0);
#endif
#endif
    result.rgb = result.rgb * (1.0 - veil.a) + veil.rgb * result.a;
    // The texture's alpha may mean something else there, and an image of the figure must hide what lies behind it.
    if (leastAlpha > 0.4)
        result.a = 1.0;
}
