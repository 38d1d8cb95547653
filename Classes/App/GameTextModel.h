#pragma once

#include "platform/base/Containers.h"
#include "platform/base/Format.h"

#include <map>
#include <set>
#include <string>

// The words of the current language, by text key. A missing text shows its key.
class GameTextModel : public Ref {
public:
    static GameTextModel *instance();
    bool init();
    std::string getGameTextFileName() const;
    bool parse(Dictionary *json);

    bool isKeyExist(const std::string &key) const;
    std::string getText(const std::string &key) const;
    // Fills the text's %d and %s; a missing key ignores the values.
    template <class... Args> std::string getTextWithParameter(const std::string &key, const Args &...args) const {
        const FormatArg list[sizeof...(Args) + 1] = {formatArg(args)..., FormatArg(0LL)};
        return fill(key, list, static_cast<int>(sizeof...(Args)));
    }
    std::string getTextWithSingleInt(const std::string &key, int value) const;

    void parseSensitiveWords();
    bool isSensitiveWord(const std::string &word) const { return censorWords_.count(word) != 0; }

private:
    std::string fill(const std::string &key, const FormatArg *args, int count) const;
    std::map<std::string, std::string> texts_;
    std::set<std::string> censorWords_;
};
