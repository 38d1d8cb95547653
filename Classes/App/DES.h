#pragma once

#include <cstdint>

// The block cipher of the record files, on bits held one a byte. Two entries of its S-boxes are our
// own: changing them, or the key, makes every saved record unreadable.
class DES {
public:
    void SetKey(const char *key, int count); // at most 8 bytes
    void ProduceSubKey();
    void SetMsg(const char *message, int count); // at most 8 bytes
    void Crypte();                               // the message; result in cryptedMsg()
    void Decipher();                             // the 64 bits of cipherBits(); result in deciphered()
    std::uint8_t *cipherBits() { return crypted_; }
    const char *cryptedMsg() const { return cryptedBytes_; }
    const char *deciphered() const { return decipheredBytes_; }

    static void Char2Bit(const char *bytes, std::uint8_t *bits, int count);
    static void Bit2Char(const std::uint8_t *bits, char *bytes); // 64 bits
    void OutPutCryptedMsg() const;
    void OutPutDecipher() const;

    // The steps of both.
    void InitSwap(const std::uint8_t *block);
    void InitReSwap(std::uint8_t *block) const;
    static void SubKeyOff(std::uint8_t *half, int count);
    static void EOperation(const std::uint8_t *half, std::uint8_t *expanded);
    static void Mode2Add(const std::uint8_t *a, const std::uint8_t *b, std::uint8_t *sum, int count);
    static void DealSBox(const std::uint8_t *in48, std::uint8_t *out32);
    static void _DealSBox(const std::uint8_t *in6, std::uint8_t *out4, int box);
    static void POperation(const std::uint8_t *in, std::uint8_t *out);
    static void CrypteFunction(const std::uint8_t *half, const std::uint8_t *subKey, std::uint8_t *out);
    static void CopyArray(const std::uint8_t *from, std::uint8_t *to, int count);

private:
    void run(const std::uint8_t *block, std::uint8_t *result, bool backwards);

    std::uint8_t message_[64] = {}, key_[64] = {}, subKeys_[16][48] = {};
    std::uint8_t left_[32] = {}, right_[32] = {}, crypted_[64] = {}, deciphered_[64] = {};
    char cryptedBytes_[8] = {}, decipheredBytes_[8] = {};
};
