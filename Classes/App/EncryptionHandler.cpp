/*
 * Enciphers texts with DES in blocks of 8 bytes, each on its own under the key from the build
 * settings, and disguises single numbers without a key. Records can be read back only under the
 * key they were written with.
 */
#include "App/EncryptionHandler.h"

#include "App/BuildSettings.h"
#include "App/DES.h"
#include "App/Utils.h"

#include <algorithm>

namespace {

constexpr std::size_t BlockSize = 8;
constexpr unsigned Disguise = 38174205;

DES keyedCipher() {
    const std::string &key = BuildSettings::get("record_key");
    DES cipher;
    cipher.SetKey(key.data(), static_cast<int>(key.size()));
    cipher.ProduceSubKey();
    return cipher;
}

std::string blockwise(std::string_view text, std::string (*one)(std::string_view)) {
    std::string result;
    // substr shortens the last piece: 10 bytes go in as 8 and 2 and come out as 16.
    for (std::size_t i = 0; i < text.size(); i += BlockSize) result += one(text.substr(i, BlockSize));
    return result;
}

} // namespace

std::string EncryptionHandler::encrypt(std::string_view text) { return blockwise(text, singleEncrypt); }

std::string EncryptionHandler::decrypt(std::string_view bytes) {
    return bytes.size() % BlockSize ? "" : blockwise(bytes, singleDecrypt);
}

std::string EncryptionHandler::singleEncrypt(std::string_view block) {
    DES cipher = keyedCipher();
    cipher.SetMsg(block.data(), static_cast<int>(block.size()));
    cipher.Crypte();
    // The length is given because enciphered bytes may include zeros, which would end a C string.
    return {cipher.cryptedMsg(), BlockSize};
}

std::string EncryptionHandler::singleDecrypt(std::string_view block) {
    DES cipher = keyedCipher();
    DES::Char2Bit(block.data(), cipher.cipherBits(), static_cast<int>(std::min(block.size(), BlockSize)));
    cipher.Decipher();
    return {cipher.deciphered(), BlockSize};
}

std::string EncryptionHandler::simpleEncrypt(int value) {
    // 5 becomes 38174210 and is returned reversed, as "01247183".
    std::string text = num2str(static_cast<int>(static_cast<unsigned>(value) + Disguise)); // wraps round
    std::reverse(text.begin(), text.end());
    return text;
}

int EncryptionHandler::simpleDecrypt(std::string_view text) {
    const std::string forward(text.rbegin(), text.rend());
    // Undoes the steps in opposite order, so "01247183" gives 5; the unsigned subtraction wraps
    // back whatever wrapped before.
    return static_cast<int>(static_cast<unsigned>(str2num(forward)) - Disguise);
}
