// Turns the hue (in turns), and scales saturation, value and contrast; 0, 1, 1, 0 changes nothing.
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_hue;
uniform float u_saturation;
uniform float u_value;
uniform float u_contrast;

void main() {
    vec4 colour = texture2D(u_texture, v_texCoord) * v_color;
    float angle = u_hue * 6.2831853;
    vec3 axis = vec3(0.57735);
    vec3 turned = mix(axis * dot(axis, colour.rgb), colour.rgb, cos(angle)) + cross(axis, colour.rgb) * sin(angle);
    vec3 grey = vec3(dot(turned, vec3(0.299, 0.587, 0.114)));
    vec3 lit = mix(grey, turned, u_saturation) * u_value;
    gl_FragColor = vec4(clamp((lit - 0.5) * (1.0 + u_contrast) + 0.5, 0.0, 1.0), colour.a);
}
