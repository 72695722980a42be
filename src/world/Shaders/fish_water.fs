#version 330
in vec3 worldPosition;
in vec3 worldNormal;
in vec2 skinPlace;
in float glow;

uniform sampler2D texture0;   // skin; alpha: thickness of the fins
uniform sampler2D texture1;   // caustics, tileable
uniform vec3 eye;
uniform float time;
uniform vec3 deepWater, middleWater, brightWater;   // looking down, ahead, up
uniform float murk, haze;
uniform vec4 _rimColor;       // mood or rarity; a: strength
uniform float _Falloff;       // higher: thinner rim

out vec4 colour;

const vec3 SUN = vec3(0.236, 0.965, 0.118);

vec3 water(vec3 direction)
{
    float up = direction.y * 0.5 + 0.5;
    vec3 c = up < 0.52 ? mix(deepWater, middleWater, smoothstep(0.0, 0.52, up)) : mix(middleWater, brightWater, smoothstep(0.52, 1.0, up));
    return c + vec3(0.25, 0.35, 0.28) * pow(max(dot(direction, SUN), 0.0), 7.0);
}

float caustics(vec3 p)
{
    vec2 q = p.xz + p.y * 0.35;   // a fish is small: the net on it is finer than on the ground
    return min(texture(texture1, q * 0.34 + vec2(time * 0.021, time * 0.013)).r,
               texture(texture1, q * 0.41 - vec2(time * 0.017, -time * 0.02)).r);
}

void main()
{
    vec4 skin = texture(texture0, skinPlace);
    float thin = 1.0 - skin.a;
    vec3 view = worldPosition - eye;
    float far = length(view);
    view /= far;
    vec3 n = normalize(worldNormal);
    if (!gl_FrontFacing) n = -n;

    float sun = max(dot(n, SUN) * 0.75 + 0.25, 0.0);
    sun = mix(sun, 0.75, min(thin * 2.5, 0.8));                                  // light shines through fins
    float light = caustics(worldPosition) * (0.2 + 0.8 * sun);
    vec3 ambient = mix(vec3(0.50, 0.62, 0.70), vec3(0.70, 0.82, 0.84), n.y * 0.5 + 0.5);
    vec3 c = skin.rgb * (ambient + vec3(0.78, 0.78, 0.64) * sun + vec3(1.5, 1.6, 1.35) * light);

    float gloss = pow(max(dot(n, normalize(SUN - view)), 0.0), 22.0) * (1.0 - min(thin * 3.0, 1.0));
    float edge = 1.0 - max(dot(n, -view), 0.0);
    c += vec3(0.85, 1.0, 0.95) * gloss * 0.22;
    c += vec3(0.16, 0.36, 0.38) * pow(edge, 3.0) * skin.a * 0.6;
    c = mix(c, _rimColor.rgb * 1.25, clamp(pow(edge, _Falloff) * _rimColor.a * glow * (1.0 - min(thin * 2.5, 0.7)), 0.0, 1.0));

    float fog = 1.0 - exp(-pow(far * murk * haze, 1.55));
    colour = vec4(mix(c, mix(mix(middleWater, brightWater, 0.34), water(view), fog), fog), skin.a);
}
