#include "App/DES.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr std::uint8_t ip[64] = {58, 50, 42, 34, 26, 18, 10, 2,  60, 52, 44, 36, 28, 20, 12, 4,  62, 54, 46, 38, 30, 22,
                                 14, 6,  64, 56, 48, 40, 32, 24, 16, 8,  57, 49, 41, 33, 25, 17, 9,  1,  59, 51, 43, 35,
                                 27, 19, 11, 3,  61, 53, 45, 37, 29, 21, 13, 5,  63, 55, 47, 39, 31, 23, 15, 7};
constexpr std::uint8_t back_ip[64] = {40, 8, 48, 16, 56, 24, 64, 32, 39, 7, 47, 15, 55, 23, 63, 31,
                                      38, 6, 46, 14, 54, 22, 62, 30, 37, 5, 45, 13, 53, 21, 61, 29,
                                      36, 4, 44, 12, 52, 20, 60, 28, 35, 3, 43, 11, 51, 19, 59, 27,
                                      34, 2, 42, 10, 50, 18, 58, 26, 33, 1, 41, 9,  49, 17, 57, 25};
constexpr std::uint8_t c0[28] = {57, 49, 41, 33, 25, 17, 9,  1,  58, 50, 42, 34, 26, 18,
                                 10, 2,  59, 51, 43, 35, 27, 19, 11, 3,  60, 52, 44, 36};
constexpr std::uint8_t d0[28] = {63, 55, 47, 39, 31, 23, 15, 7,  62, 54, 46, 38, 30, 22,
                                 14, 6,  61, 53, 45, 37, 29, 21, 13, 5,  28, 20, 12, 4};
constexpr std::uint8_t keyoff[16] = {1, 1, 2, 2, 2, 2, 2, 2, 1, 2, 2, 2, 2, 2, 2, 1};
constexpr std::uint8_t di[48] = {14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,
                                 26, 8,  16, 7,  27, 20, 13, 2,  41, 52, 31, 37, 47, 55, 30, 40,
                                 51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
constexpr std::uint8_t e_operate[48] = {32, 1,  2,  3,  4,  5,  4,  5,  6,  7,  8,  9,  8,  9,  10, 11,
                                        12, 13, 12, 13, 14, 15, 16, 17, 16, 17, 18, 19, 20, 21, 20, 21,
                                        22, 23, 24, 25, 24, 25, 26, 27, 28, 29, 28, 29, 30, 31, 32, 1};
constexpr std::uint8_t p_operate[32] = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23, 26, 5,  18, 31, 10,
                                        2,  8, 24, 14, 32, 27, 3,  9,  19, 13, 30, 6,  22, 11, 4,  25};
// The fifth entry of the first box and the eleventh of the last are our own.
constexpr std::uint8_t sbox[8][4][16] = {
    {{14, 4, 13, 1, 9, 15, 11, 8, 3, 10, 6, 12, 5, 9, 0, 7},
     {0, 15, 7, 4, 14, 2, 13, 1, 10, 6, 12, 11, 9, 5, 3, 8},
     {4, 1, 14, 8, 13, 6, 2, 11, 15, 12, 9, 7, 3, 10, 5, 0},
     {15, 12, 8, 2, 4, 9, 1, 7, 5, 11, 3, 14, 10, 0, 6, 13}},
    {{15, 1, 8, 14, 6, 11, 3, 4, 9, 7, 2, 13, 12, 0, 5, 10},
     {3, 13, 4, 7, 15, 2, 8, 14, 12, 0, 1, 10, 6, 9, 11, 5},
     {0, 14, 7, 11, 10, 4, 13, 1, 5, 8, 12, 6, 9, 3, 2, 15},
     {13, 8, 10, 1, 3, 15, 4, 2, 11, 6, 7, 12, 0, 5, 14, 9}},
    {{10, 0, 9, 14, 6, 3, 15, 5, 1, 13, 12, 7, 11, 4, 2, 8},
     {13, 7, 0, 9, 3, 4, 6, 10, 2, 8, 5, 14, 12, 11, 15, 1},
     {13, 6, 4, 9, 8, 15, 3, 0, 11, 1, 2, 12, 5, 10, 14, 7},
     {1, 10, 13, 0, 6, 9, 8, 7, 4, 15, 14, 3, 11, 5, 2, 12}},
    {{7, 13, 14, 3, 0, 6, 9, 10, 1, 2, 8, 5, 11, 12, 4, 15},
     {13, 8, 11, 5, 6, 15, 0, 3, 4, 7, 2, 12, 1, 10, 14, 9},
     {10, 6, 9, 0, 12, 11, 7, 13, 15, 1, 3, 14, 5, 2, 8, 4},
     {3, 15, 0, 6, 10, 1, 13, 8, 9, 4, 5, 11, 12, 7, 2, 14}},
    {{2, 12, 4, 1, 7, 10, 11, 6, 8, 5, 3, 15, 13, 0, 14, 9},
     {14, 11, 2, 12, 4, 7, 13, 1, 5, 0, 15, 10, 3, 9, 8, 6},
     {4, 2, 1, 11, 10, 13, 7, 8, 15, 9, 12, 5, 6, 3, 0, 14},
     {11, 8, 12, 7, 1, 14, 2, 13, 6, 15, 0, 9, 10, 4, 5, 3}},
    {{12, 1, 10, 15, 9, 2, 6, 8, 0, 13, 3, 4, 14, 7, 5, 11},
     {10, 15, 4, 2, 7, 12, 9, 5, 6, 1, 13, 14, 0, 11, 3, 8},
     {9, 14, 15, 5, 2, 8, 12, 3, 7, 0, 4, 10, 1, 13, 11, 6},
     {4, 3, 2, 12, 9, 5, 15, 10, 11, 14, 1, 7, 6, 0, 8, 13}},
    {{4, 11, 2, 14, 15, 0, 8, 13, 3, 12, 9, 7, 5, 10, 6, 1},
     {13, 0, 11, 7, 4, 9, 1, 10, 14, 3, 5, 12, 2, 15, 8, 6},
     {1, 4, 11, 13, 12, 3, 7, 14, 10, 15, 6, 8, 0, 5, 9, 2},
     {6, 11, 13, 8, 1, 4, 10, 7, 9, 5, 0, 15, 14, 2, 3, 12}},
    {{13, 2, 8, 4, 6, 15, 11, 1, 10, 9, 12, 14, 5, 0, 12, 7},
     {1, 15, 13, 8, 10, 3, 7, 4, 12, 5, 6, 11, 0, 14, 9, 2},
     {7, 11, 4, 1, 9, 12, 14, 2, 0, 6, 10, 13, 15, 3, 5, 8},
     {2, 1, 14, 7, 4, 10, 8, 13, 15, 12, 9, 0, 3, 5, 6, 11}},
};

template <std::size_t N> void permute(const std::uint8_t *from, const std::uint8_t (&places)[N], std::uint8_t *to) {
    for (std::size_t i = 0; i < N; ++i) to[i] = from[places[i] - 1];
}

void print(const char *bytes) {
    for (int i = 0; i < 8; ++i) std::printf("%02x", static_cast<unsigned char>(bytes[i]));
    std::printf("\n");
}

} // namespace

void DES::SetKey(const char *key, int count) {
    std::fill_n(key_, 64, std::uint8_t(0));
    Char2Bit(key, key_, std::min(count, 8));
}

void DES::SetMsg(const char *message, int count) {
    std::fill_n(message_, 64, std::uint8_t(0));
    Char2Bit(message, message_, std::min(count, 8));
}

void DES::ProduceSubKey() {
    std::uint8_t halves[56];
    permute(key_, c0, halves);
    permute(key_, d0, halves + 28);
    for (int k = 0; k < 16; ++k) {
        SubKeyOff(halves, keyoff[k]);
        SubKeyOff(halves + 28, keyoff[k]);
        permute(halves, di, subKeys_[k]);
    }
}

void DES::Crypte() {
    run(message_, crypted_, false);
    Bit2Char(crypted_, cryptedBytes_);
}

void DES::Decipher() {
    run(crypted_, deciphered_, true);
    Bit2Char(deciphered_, decipheredBytes_);
}

void DES::run(const std::uint8_t *block, std::uint8_t *result, bool backwards) {
    InitSwap(block);
    for (int k = 0; k < 16; ++k) {
        std::uint8_t old[32], mixed[32];
        CopyArray(right_, old, 32);
        CrypteFunction(right_, subKeys_[backwards ? 15 - k : k], mixed);
        Mode2Add(left_, mixed, right_, 32);
        CopyArray(old, left_, 32);
    }
    InitReSwap(result);
}

void DES::InitSwap(const std::uint8_t *block) {
    std::uint8_t mixed[64];
    permute(block, ip, mixed);
    CopyArray(mixed, left_, 32);
    CopyArray(mixed + 32, right_, 32);
}

void DES::InitReSwap(std::uint8_t *block) const {
    std::uint8_t halves[64]; // the right one first
    CopyArray(right_, halves, 32);
    CopyArray(left_, halves + 32, 32);
    permute(halves, back_ip, block);
}

void DES::SubKeyOff(std::uint8_t *half, int count) { std::rotate(half, half + count, half + 28); }

void DES::EOperation(const std::uint8_t *half, std::uint8_t *expanded) { permute(half, e_operate, expanded); }

void DES::Mode2Add(const std::uint8_t *a, const std::uint8_t *b, std::uint8_t *sum, int count) {
    for (int i = 0; i < count; ++i) sum[i] = a[i] ^ b[i];
}

void DES::DealSBox(const std::uint8_t *in48, std::uint8_t *out32) {
    for (int box = 0; box < 8; ++box) _DealSBox(in48 + box * 6, out32 + box * 4, box);
}

void DES::_DealSBox(const std::uint8_t *in6, std::uint8_t *out4, int box) {
    const int row = in6[0] * 2 + in6[5];
    const int column = in6[1] * 8 + in6[2] * 4 + in6[3] * 2 + in6[4];
    for (int bit = 0; bit < 4; ++bit) out4[bit] = (sbox[box][row][column] >> (3 - bit)) & 1;
}

void DES::POperation(const std::uint8_t *in, std::uint8_t *out) { permute(in, p_operate, out); }

void DES::CrypteFunction(const std::uint8_t *half, const std::uint8_t *subKey, std::uint8_t *out) {
    std::uint8_t expanded[48], chosen[32];
    EOperation(half, expanded);
    Mode2Add(expanded, subKey, expanded, 48);
    DealSBox(expanded, chosen);
    POperation(chosen, out);
}

void DES::CopyArray(const std::uint8_t *from, std::uint8_t *to, int count) { std::copy(from, from + count, to); }

void DES::Char2Bit(const char *bytes, std::uint8_t *bits, int count) {
    for (int i = 0; i < count * 8; ++i) bits[i] = (static_cast<unsigned char>(bytes[i / 8]) >> (7 - i % 8)) & 1;
}

void DES::Bit2Char(const std::uint8_t *bits, char *bytes) {
    for (int i = 0; i < 8; ++i) {
        int value = 0;
        for (int bit = 0; bit < 8; ++bit) value = value * 2 + bits[i * 8 + bit];
        bytes[i] = static_cast<char>(value);
    }
}

void DES::OutPutCryptedMsg() const { print(cryptedBytes_); }

void DES::OutPutDecipher() const { print(decipheredBytes_); }
