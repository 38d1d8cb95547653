#pragma once

#include <string>
#include <string_view>

class EncryptionHandler {
public:
    // Block by block; the last block is filled with zero bytes, which stay when it is read back.
    static std::string encrypt(std::string_view text);
    static std::string decrypt(std::string_view bytes); // "" unless a whole number of blocks
    static std::string singleEncrypt(std::string_view block);
    static std::string singleDecrypt(std::string_view block);

    // Hides a counter in memory from those who search it for its value.
    static std::string simpleEncrypt(int value);
    static int simpleDecrypt(std::string_view text);
};
