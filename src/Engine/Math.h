#pragma once
#include <algorithm>
#include <cmath>
#include <glm/ext/quaternion_float.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include "Core/Record.h"

namespace Engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

// Vectors count as equal when they lie closer than a hundred-thousandth.
template <int N, class T, glm::qualifier Q>
bool NearlyEqual(const glm::vec<N, T, Q>& a, const glm::vec<N, T, Q>& b) {
    T squared = 0;
    for (int i = 0; i < N; ++i) squared += (a[i] - b[i]) * (a[i] - b[i]);
    return squared < T(1e-10);
}

// Parts may exceed 1; they are clamped only when drawn. In texts "#F4B740", "#F4B74080" with alpha, or a colour's name.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    static std::optional<Color> Parse(std::string_view text);
    // Gives a name to a colour, for texts and template files.
    static void Define(std::string_view name, Color color);
    std::string ToHex() const;
    Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    bool operator==(const Color&) const = default;
};
Color Lerp(Color a, Color b, float t);
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
// The value at a part of the way through even steps; `none` where there are no steps.
template <class T>
T Along(const std::vector<T>& steps, float part, T none) {
    if (steps.empty()) return none;
    const float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(steps.size() - 1);
    const auto first = std::min(static_cast<size_t>(place), steps.size() - 1);
    const size_t next = std::min(first + 1, steps.size() - 1);
    return Lerp(steps[first], steps[next], place - static_cast<float>(first));
}
inline Color operator*(Color a, Color b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }

// From the lower left corner; Y grows upwards.
struct Rectangle {
    float X = 0, Y = 0, Width = 0, Height = 0;

    Vector2 Min() const { return {X, Y}; }
    Vector2 Max() const { return {X + Width, Y + Height}; }
    Vector2 Size() const { return {Width, Height}; }
    Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    bool Contains(Vector2 point) const {
        return point.x >= X && point.y >= Y && point.x < X + Width && point.y < Y + Height;
    }
    bool operator==(const Rectangle&) const = default;
};

// Between two corners, along the axes.
struct Box {
    Vector3 Min{INFINITY}, Max{-INFINITY};

    static Box Flat(const Rectangle& place);  // also one whose sides are below 0
    bool IsEmpty() const { return Min.x > Max.x; }
    Vector3 Center() const { return (Min + Max) * 0.5f; }
    Vector3 Size() const { return IsEmpty() ? Vector3(0) : Max - Min; }
    // The eight of them; those of a flat one are the first four.
    Vector3 Corner(int i) const { return {(i & 1 ? Max : Min).x, (i & 2 ? Max : Min).y, (i & 4 ? Max : Min).z}; }
    void Include(Vector3 point);
    Box Moved(const Matrix4& transform) const;  // the box around it, seen through a transform
    bool operator==(const Box&) const = default;
};

// A straight line from a point on.
struct Ray {
    Vector3 Origin{0};
    Vector3 Direction{0, 0, 1};  // of length 1
};

void ReadNumbers(float* numbers, int count, Core::JsonReader& reader);
void WriteNumbers(const float* numbers, int count, Core::JsonWriter& writer);

}  // namespace Engine

namespace Core {

// Vectors are lists of numbers in texts; one number stands for all of them.
template <class T, int N>
struct VectorOps {
    static constexpr ValueKind Kind = ValueKind::Other;
    static void Read(T& value, JsonReader& reader) { Engine::ReadNumbers(&value[0], N, reader); }
    static void Write(const T& value, JsonWriter& writer) { Engine::WriteNumbers(&value[0], N, writer); }
    static bool IsDefault(const T& value) { return value == T{}; }
};
template <>
struct ValueOps<Engine::Vector2> : VectorOps<Engine::Vector2, 2> {};
template <>
struct ValueOps<Engine::Vector3> : VectorOps<Engine::Vector3, 3> {};
template <>
struct ValueOps<Engine::Vector4> : VectorOps<Engine::Vector4, 4> {};

template <>
struct ValueOps<Engine::Rectangle> {
    static constexpr ValueKind Kind = ValueKind::Other;
    static void Read(Engine::Rectangle& value, JsonReader& reader) { Engine::ReadNumbers(&value.X, 4, reader); }
    static void Write(const Engine::Rectangle& value, JsonWriter& writer) { Engine::WriteNumbers(&value.X, 4, writer); }
    static bool IsDefault(const Engine::Rectangle& value) { return value == Engine::Rectangle{}; }
};

template <>
struct ValueOps<Engine::Color> {
    static constexpr ValueKind Kind = ValueKind::Other;
    static void Read(Engine::Color& value, JsonReader& reader);
    static void Write(const Engine::Color& value, JsonWriter& writer) { writer.Write(value.ToHex()); }
    static bool IsDefault(const Engine::Color& value) { return value == Engine::Color{}; }
};

}  // namespace Core
