void main() {
    // Each look between two pixels counts for both.
    result = texture(_MainTex, pictureUv) * 0.227
           + (texture(_MainTex, pictureUv + _Offsets.xy * 1.385) + texture(_MainTex, pictureUv - _Offsets.xy * 1.385)) * 0.316
           + (texture(_MainTex, pictureUv + _Offsets.xy * 3.231) + texture(_MainTex, pictureUv - _Offsets.xy * 3.231)) * 0.0705;
}
