#pragma once

#include "platform/base/Ref.h"

#include <string>

class LocalizationModel : public Ref {
public:
    static LocalizationModel *instance();
    void init(); // chooses language and font
    std::string getDefaultLanguage() const;
    std::string getLanguage() const { return language_; } // "EN_US", "ZH_CN", "ZH_TW", "ES"...
    std::string getFontName() const { return fontName_; }
    void changeLang(const std::string &language); // font and texts follow at the next launch

private:
    std::string language_, fontName_;
};
