// The mean of a square about each pixel, the near ones weighing more.
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 resolution;
uniform float blurRadius;
uniform float sampleNum;

void main() {
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    float count = clamp(sampleNum, 1.0, 8.0);
    for (int y = -8; y <= 8; y++) {
        for (int x = -8; x <= 8; x++) {
            vec2 step = vec2(float(x), float(y)) / count;
            float weight = max(0.0, 1.0 - max(abs(step.x), abs(step.y))) + 0.001;
            if (max(abs(step.x), abs(step.y)) > 1.0) weight = 0.0;
            vec4 texel = texture2D(u_texture, v_texCoord + step * blurRadius / resolution);
            sum += vec4(texel.rgb * texel.a, texel.a) * weight;
            weights += weight;
        }
    }
    gl_FragColor = vec4(sum.rgb / max(sum.a, 0.0001), sum.a / weights) * v_color;
}
