/*
 * Checks the cipher and the keyed record file built on it. Known DES vectors pin the algorithm,
 * then round trips through EncryptionHandler pin its padding. The RecordFile cases build the
 * expected bytes by hand with record(), let an EncryptedDict serialize to some.dat and compare the
 * two. The later cases feed it broken bytes, hold a save back, and kill a saving process to see
 * that the file on disk is still whole.
 */
#include "App/DES.h"
#include "App/EncryptedDict.h"
#include "App/EncryptionHandler.h"
#include "App/Utils.h"
#include "GameFixture.h"
#include "platform/base/SavedFiles.h"

#include <csignal>
#include <sys/wait.h>

namespace {

using namespace std::string_literals;

// Takes two digits at a time, so "95f8" gives the bytes 0x95 and 0xf8. std::stoi throws on text
// that does not start with a hex digit.
std::string fromHex(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

// Published vectors whose way misses the two entries that are our own.
TEST(Cipher, MatchesTheStandardElsewhere) {
    constexpr const char *cases[][3] = {
        {"0101010101010101", "8000000000000000", "95f8a5e5dd31d900"},
        {"7ca110454a1a6e57", "01a1d6d039776742", "690f5b0d9a26939b"},
        {"0131d9619dc1376e", "5cd54ca83def57da", "7a389d10354bd271"},
        {"07a1133e4a0b2686", "0248d43806f67172", "868ebb51cab4599a"},
        {"3849674c2602319e", "51454b582ddf440a", "7178876e01f19b2a"},
        {"04b915ba43feb5b6", "42fd443059577fa2", "af37fb421f8c4095"},
        {"0113b970fd34f2ce", "059b5e0851cf143a", "86a560f10ec6d85b"},
        {"43297fad38e373fe", "762514b829bf486a", "ea676b2cb7db2b7a"},
    };
    for (auto [key, plain, secret] : cases) {
        DES cipher;
        cipher.SetKey(fromHex(key).data(), 8);
        // The key steps come before the message is crypted, and Decipher gets no new input: it
        // works on the state Crypte left in the same object. Results are copied with an explicit
        // length of 8 because a block may hold zero bytes, as the first secret does.
        cipher.ProduceSubKey();
        cipher.SetMsg(fromHex(plain).data(), 8);
        cipher.Crypte();
        EXPECT_EQ(std::string(cipher.cryptedMsg(), 8), fromHex(secret)) << key;
        cipher.Decipher();
        EXPECT_EQ(std::string(cipher.deciphered(), 8), fromHex(plain)) << key;
    }
}

TEST(Cipher, RoundTrips) {
    EXPECT_EQ(EncryptionHandler::encrypt(""), "");
    EXPECT_EQ(EncryptionHandler::encrypt("12345678").size(), 8u);
    // Seven bytes are no whole block of eight, so the result is empty.
    EXPECT_EQ(EncryptionHandler::decrypt("1234567"), "");
    for (int c = 0; c < 256; ++c) {
        // Ten bytes fill up to two blocks, and decrypt hands the six padding zeros back. The loop
        // passes each byte value through, zero and those above 127 included.
        const std::string text = "ab" + std::string(8, static_cast<char>(c));
        EXPECT_EQ(EncryptionHandler::decrypt(EncryptionHandler::encrypt(text)), text + std::string(6, '\0'));
    }
}

TEST(Cipher, HidesCounters) {
    for (int value : {0, 1, 7, 1000000, -1, -40000000, 2147483647})
        EXPECT_EQ(EncryptionHandler::simpleDecrypt(EncryptionHandler::simpleEncrypt(value)), value);
    EXPECT_EQ(EncryptionHandler::simpleEncrypt(25).find("25"), std::string::npos);
}

class RecordFile : public GameTest {
protected:
    RefPtr<EncryptedDict> open() { return EncryptedDict::create("some.dat"); }
    // Writes the low byte first: 300, which is 0x12c, becomes 2c 01 00 00, and -1 becomes four ff
    // bytes.
    static std::string field(int value) {
        std::string bytes;
        for (int i = 0; i < 4; ++i) bytes += static_cast<char>(value >> (8 * i));
        return bytes;
    }
    // The length field counts the encrypted bytes, so a text of 10 characters is stored with
    // length 16.
    static std::string record(int key, std::string_view text) {
        const std::string value = EncryptionHandler::encrypt(text);
        return field(key) + field(static_cast<int>(value.size())) + value;
    }
};

TEST_F(RecordFile, Layout) {
    auto dict = open();
    EXPECT_TRUE(dict->isEmpty());
    EXPECT_EQ(dict->get(5), "");
    dict->serialize();
    EXPECT_EQ(readSaved("some.dat"), "\1\0\0\0"s);
    dict->set(300, "0123456789");
    dict->set(2, "");
    dict->set(-1, "12345678");
    dict->serialize();
    // Records are expected in ascending signed key order, whatever the order of the set calls. An
    // empty text still gets a record, with length 0.
    EXPECT_EQ(readSaved("some.dat"), "\1\0\0\0"s + record(-1, "12345678") + record(2, "") + record(300, "0123456789"));

    dict = open();
    EXPECT_EQ(dict->get(300), "0123456789\0\0\0\0\0\0"s);
    EXPECT_EQ(dict->getBareText(300), "0123456789");
    EXPECT_EQ(str2num(dict->get(-1)), 12345678);
    // clear() writes the emptied file by itself, without a serialize() after it.
    dict->clear();
    EXPECT_EQ(readSaved("some.dat"), "\1\0\0\0"s);
}

TEST_F(RecordFile, ReadsUpToTheDamageAndKeepsACopy) {
    const std::string good = "\1\0\0\0"s + record(1, "old") + record(1, "new");
    // The tails are a value shorter than its length, a negative length, one near the int limit, a
    // key without a length and a single stray byte. Key 1 occurs twice before them, and the later
    // value wins.
    const std::string tails[] = {field(2) + field(16) + "short", field(2) + field(-8), field(2) + field(0x7ffffff8),
                                 field(2), "x"};
    for (const auto &tail : tails) {
        writeSaved("some.dat", good + tail);
        const auto dict = open();
        EXPECT_EQ(dict->getBareText(1), "new");
        EXPECT_EQ(dict->get(2), "");
        dict->serialize();
        EXPECT_EQ(readSaved("some.dat.bad"), good + tail);
    }
}

TEST_F(RecordFile, OneSaveIsWrittenAtItsEnd) {
    auto dict = open();
    {
        const OneSave outer, inner;
        dict->set(1, "a");
        dict->serialize();
        EXPECT_EQ(readSaved("some.dat"), "(none)");
    }
    EXPECT_EQ(open()->getBareText(1), "a");
}

// A byte in the pipe tells the parent that one full save is done, so a file exists before the
// kill.
TEST_F(RecordFile, SurvivesAKillDuringSaving) {
    constexpr int Keys = 50;
    const RefPtr<EncryptedDict> versions[] = {open(), open()}; // each holds one value under all keys
    for (int key = 0; key < Keys; ++key)
        for (int i : {0, 1}) versions[i]->set(key, num2str(i));
    for (int round = 0; round < 40; ++round) {
        int ready[2];
        ASSERT_EQ(pipe(ready), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            for (int i = 0;; ++i) {
                versions[i % 2]->serialize();
                if (i == 0 && ::write(ready[1], "", 1) != 1) _exit(1);
            }
        }
        char first = 1;
        ASSERT_EQ(::read(ready[0], &first, 1), 1);
        // The delay grows from 0 to 39 * 91 = 3549 microseconds, so the kills land at different
        // moments of a save.
        usleep(static_cast<useconds_t>(round * 91));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(ready[0]);
        close(ready[1]);

        // Each record takes 4 + 4 + 8 = 16 bytes, so the whole file has 804. Equal values under
        // all keys then show that no save was mixed with the other version.
        ASSERT_EQ(readSaved("some.dat").size(), 4u + Keys * 16u);
        const auto saved = open();
        for (int key = 1; key < Keys; ++key) ASSERT_EQ(saved->get(key), saved->get(0));
    }
}

} // namespace
