/*
 * Small value types for 2D positions, sizes, rectangles, colours and affine maps. They are copied
 * freely, own nothing and check no ranges, so a negative width or a division by zero is up to the
 * caller. Transforms combine by multiplication, with the right-hand map applied first.
 */
#pragma once

#include <cmath>
#include <cstdint>

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2() = default;
    constexpr Vec2(float px, float py) : x(px), y(py) {}
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2 &operator+=(Vec2 o) { return *this = *this + o; }
    Vec2 &operator-=(Vec2 o) { return *this = *this - o; }
    // Compares floats exactly, so two points reached by different sums may be unequal though they
    // look the same.
    constexpr bool operator==(const Vec2 &) const = default;
    float length() const { return std::sqrt(x * x + y * y); }
    float distance(Vec2 o) const { return (*this - o).length(); }
};

struct Size {
    float width = 0, height = 0;
    constexpr Size() = default;
    constexpr Size(float w, float h) : width(w), height(h) {}
    constexpr bool operator==(const Size &) const = default;
    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr Vec2 half() const { return {width * 0.5f, height * 0.5f}; }
};

// x and y are the corner with the smallest coordinates, and top() is the larger y. With a negative
// width or height, contains() is false for every point.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Rect &) const = default;
    constexpr float right() const { return x + width; }
    constexpr float top() const { return y + height; }
    // Edges count as inside.
    constexpr bool contains(Vec2 p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
};

struct Color {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr bool operator==(const Color &) const = default;
    // Only declared here, because Color is still incomplete inside its own body; the values follow
    // below.
    static const Color White, Black, Grey;
};
inline constexpr Color Color::White{255, 255, 255, 255};
inline constexpr Color Color::Black{0, 0, 0, 255};
inline constexpr Color Color::Grey{166, 166, 166, 255};

// Starts as all zeros, whereas a default Color equals White.
struct ColorF {
    float r = 0, g = 0, b = 0, a = 0;
};

// 2D affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    constexpr Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The map that applies `inner` first.
    constexpr Transform operator*(const Transform &i) const {
        // Order matters: doubling and then moving by 10, times a move by 3, gives tx = 2 * 3 + 10
        // = 16. The other way round it is 13.
        return {a * i.a + c * i.b, b * i.a + d * i.b,        a * i.c + c * i.d,
                b * i.c + d * i.d, a * i.tx + c * i.ty + tx, b * i.tx + d * i.ty + ty};
    }
    Transform inverse() const; // a flattened map gives all zeros
};
