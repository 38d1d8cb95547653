/*
 * Loads the texts of the current language from a JSON file and gives them out by key, next to a
 * set of censored words. init fills both; the lookups afterwards only read. They differ in how
 * they treat a key that is absent or has an empty text.
 */
#include "App/GameTextModel.h"

#include "App/BaseData.h"
#include "App/DataManager.h"
#include "App/LocalizationModel.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/Files.h"

namespace {

constexpr const char *TextFiles[][2] = {
    {"ZH_CN", "game_text2.json"}, {"ZH_TW", "game_text_tw2.json"}, {"ES", "game_text_es.json"},
    {"DE", "game_text_de.json"},  {"FR", "game_text_fr.json"},     {"RU", "game_text_ru.json"},
    {"KO", "game_text_ko.json"},  {"JP", "game_text_jp.json"},     {"GL", "game_text_gl.json"},
    {"PT", "game_text_pt.json"},  {"ID", "game_text_id.json"},
};
constexpr std::size_t LongestText = 102399;

} // namespace

GameTextModel *GameTextModel::instance() { return SingletonTemplate<GameTextModel>::getInstance(); }

bool GameTextModel::init() {
    // Comes first, so the censored words are there even when the text file can't be read.
    parseSensitiveWords();
    Dictionary *file = DataManager::instance()->file2Dict("text/Data/" + getGameTextFileName());
    if (!file) return false;
    parse(file);
    return true;
}

std::string GameTextModel::getGameTextFileName() const {
    const std::string language = LocalizationModel::instance()->getLanguage();
    for (const auto &[name, file] : TextFiles)
        if (language == name) return file;
    // Serves English and each language without a row in TextFiles.
    return "game_text_en.json";
}

bool GameTextModel::parse(Dictionary *json) {
    Dictionary *texts = BaseData::getDictionary(json, "game_text");
    if (!texts) return false;
    // Cleared only after the check, so a file without "game_text" leaves the texts loaded before
    // in place.
    texts_.clear();
    for (const auto &[key, value] : *texts) texts_[key] = BaseData::getStringValue(texts, key.c_str());
    return true;
}

void GameTextModel::parseSensitiveWords() {
    const std::string text = Files::read("data/CensorWords.txt").value_or("");
    if (text.empty()) return;
    std::vector<std::string> words;
    stringSplit(text, "\n", words);
    censorWords_ = {words.begin(), words.end()};
}

bool GameTextModel::isKeyExist(const std::string &key) const {
    const auto found = texts_.find(key);
    // An empty text counts as missing, so getText shows the key instead of a blank.
    return found != texts_.end() && !found->second.empty();
}

std::string GameTextModel::getText(const std::string &key) const { return isKeyExist(key) ? texts_.at(key) : key; }

std::string GameTextModel::fill(const std::string &key, const FormatArg *args, int count) const {
    const auto found = texts_.find(key);
    // Unlike in getText, only an absent key comes back as itself; an empty text still goes through
    // the filling.
    if (found == texts_.end()) return key;
    return formatText(found->second, args, count).substr(0, LongestText);
}

std::string GameTextModel::getTextWithSingleInt(const std::string &key, int value) const {
    const auto found = texts_.find(key);
    if (found == texts_.end()) return "";
    // %d is looked for before %s: with the value 5, "%d moves" becomes "5 moves".
    for (const char *place : {"%d", "%s"})
        if (found->second.find(place) != std::string::npos) return stringReplace(found->second, place, num2str(value));
    // A text with neither place gives "", not the text itself.
    return "";
}
