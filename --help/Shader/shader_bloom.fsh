// Light that spreads from a picture's bright parts.
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 resolution;
uniform float intensity;

vec3 around(float distance) {
    vec2 pixel = distance / resolution;
    vec4 a = texture2D(u_texture, v_texCoord + vec2(pixel.x, 0.0));
    vec4 b = texture2D(u_texture, v_texCoord - vec2(pixel.x, 0.0));
    vec4 c = texture2D(u_texture, v_texCoord + vec2(0.0, pixel.y));
    vec4 d = texture2D(u_texture, v_texCoord - vec2(0.0, pixel.y));
    return a.rgb * a.a + b.rgb * b.a + c.rgb * c.a + d.rgb * d.a;
}

void main() {
    vec4 colour = texture2D(u_texture, v_texCoord) * v_color;
    vec3 light = colour.rgb * 2.0 + around(2.0) + around(5.0) * 0.5;
    gl_FragColor = vec4(min(colour.rgb + light * intensity * 0.25, 1.0), colour.a);
}
