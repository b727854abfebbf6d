#include "engine/draw/Programs.h"

#include <GLES3/gl3.h>
#include <fmt/core.h>

#include <stdexcept>
#include <string>

namespace engine {

namespace {

const char* const vertexProgram = R"(#version 300 es
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 tint;
layout(location = 2) in vec4 values;
out vec2 at;
out vec4 color;
out vec4 numbers;
void main() {
    gl_Position = vec4(place.xy, 0.0, 1.0);
    at = place.zw;
    color = tint;
    numbers = values;
}
)";

const char* const fragmentStart = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform sampler2D layer;
in vec2 at;
in vec4 color;
in vec4 numbers;
out vec4 result;
void main() {
)";

// One small program for each shade: a software renderer computes every branch of a large one for every pixel.
const char* const fragmentPrograms[ProgramCount] = {
    // numbers.y, in all three: how much sharper than the graphics card would choose
    "result = texture(picture, at, -8.0 * numbers.y) * color;",
    // numbers.x: how grey
    "vec4 c = texture(picture, at, -8.0 * numbers.y);"
    "result = vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), numbers.x), c.a) * color;",
    "result = color * (1.0 - texture(picture, at, -8.0 * numbers.y).r);",
    // numbers.x: the distance at which the letter ends; numbers.y: softness
    "float d = texture(picture, at).r, w = max(fwidth(d) * 0.7, 0.004) + numbers.y;"
    "result = color * smoothstep(numbers.x - w, numbers.x + w, d);",
    // what was painted into a layer, as far as the mask's picture is opaque
    "result = texelFetch(layer, ivec2(gl_FragCoord.xy), 0) * texture(picture, at).a;",
};

unsigned CompileShader(unsigned kind, const std::string& text) {
    unsigned shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char log[1000] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw std::runtime_error(fmt::format("the graphics driver refuses a program: {}", log));
    }
    return shader;
}

}  // namespace

unsigned MakeProgram(Program program) {
    const unsigned made = glCreateProgram();
    for (unsigned shader :
         {CompileShader(GL_VERTEX_SHADER, vertexProgram),
          CompileShader(GL_FRAGMENT_SHADER, fragmentStart + std::string(fragmentPrograms[program]) + "}")}) {
        glAttachShader(made, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(made);
    glUseProgram(made);
    glUniform1i(glGetUniformLocation(made, "picture"), 0);
    glUniform1i(glGetUniformLocation(made, "layer"), 1);
    return made;
}

}  // namespace engine
