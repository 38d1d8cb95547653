// Waves that sway a picture of water, and glints on their crests. All speeds are whole multiples of 0.75,
// so that the time may jump back after 8.37758 seconds.
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_timer;

void main() {
    float across = sin(v_texCoord.y * 14.0 + u_timer * 1.5) + sin(v_texCoord.y * 23.0 - u_timer * 2.25);
    float along = sin(v_texCoord.x * 17.0 - u_timer * 1.5);
    vec2 calm = smoothstep(0.0, 0.12, v_texCoord) * smoothstep(0.0, 0.12, 1.0 - v_texCoord); // the rim stands still
    vec2 place = v_texCoord + vec2(across * 0.008, along * 0.010) * calm.x * calm.y;
    vec4 colour = texture2D(u_texture, place) * v_color;
    float glint = smoothstep(1.35, 2.0, across + along * 0.6) * calm.x * calm.y;
    gl_FragColor = vec4(min(colour.rgb + glint * 0.22, 1.0), colour.a);
}
