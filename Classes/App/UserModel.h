#pragma once

#include "App/EncryptedDict.h"

#include <optional>
#include <string>
#include <vector>

// The player's record, kept in "user1.dat". Every setter posts "EventUserPropertyChanged" with an
// Integer, the changed key.
class UserModel : public Ref {
public:
    // Keys of the record; those that end in Base are followed by an id or a level.
    enum Key {
        KeyUserID = 1,
        KeyName = 2,
        KeyHardCurrency = 4,
        KeySoftCurrency = 5,
        KeyEnergy = 6,
        KeyCurrentLevel = 12,
        KeyIcon = 14,
        KeyInfiniteEndTime = 24,
        KeyLimitedProperty = 1000,
        KeyPowerBase = 10000,
        KeyLevelStarBase = 20000,
        KeyLevelScoreBase = 30000,
        KeyPotionBase = 40000,
        KeyMapPowerBase = 80000
    };

    static UserModel *instance();
    void firstUse();
    void createNewUser();

    int getUserID() const { return number(KeyUserID); }
    std::string getName() const { return record_->getBareText(KeyName); }
    int getHardCurrency() const { return amount(KeyHardCurrency); }
    int getSoftCurrency() const { return amount(KeySoftCurrency); }
    float getEnergyInUserData() const;
    int getInfiniteEndTimeInUserData() const { return number(KeyInfiniteEndTime); }
    int getIcon() const { return number(KeyIcon); }
    std::string getLimitedPropertySrc() const { return record_->getBareText(KeyLimitedProperty); }
    int getCurrentLevel(int world = 0) const;
    int getCurWorldCurLevel() const { return getCurrentLevel(); }
    int getLevelStar(int level) const;
    int getLevelScore(int level) const;

    void setUserID(int id, bool save);
    void setName(const std::string &name, bool save);
    void setHardCurrency(int amount, bool save);
    void setSoftCurrency(int amount, bool save);
    void setEnergyInUserData(float energy, bool save);
    void setIcon(int icon, bool save);
    void setLimitedPropertySrc(const std::string &text, bool save);
    void setCurrentLevel(int level, int worldType); // not in the transcript world
    void changeCurrentLevelID(int level);
    void setLevelInfo(int level, int stars, int score, bool save);

    // Saved counts; a negative count does nothing.
    int getPowerNum(int id) const { return amount(KeyPowerBase + id); }
    int getPotionNum(int id) const { return amount(KeyPotionBase + id); }
    int getMapPowerNum(int id) const { return amount(KeyMapPowerBase + id); }
    void setPowerNum(int id, int count);
    void setPotionNum(int id, int count);
    void setMapPowerNum(int id, int count);
    // With time-limited goods.
    int getPowerNumIncludeLimited(int id) const;
    int getPotionNumIncludeLimited(int id) const;
    int getMapPowerNumIncludeLimited(int id) const;

    // Spending: false when there is too little, and then nothing is spent. Time-limited goods go first.
    bool useHardCurrency(int amount, int shopId = 0, int count = 0, const std::string &source = "", int level = 0);
    bool usePower(int id, int count);
    bool usePotion(int id, int count, int validTime = 0); // adds as much energy
    bool useMapPower(int id, int count);
    bool useCurrencyForMapPower(const std::vector<int> &ids, int &total);
    bool useEnergy(int hours); // of unlimited energy, on top of what is left

    int getRetryNum() const;
    void setRetryNum(int count);
    bool getIsNewUser() const;
    void setIsNewUser(bool isNew);
    bool getIsPayUser() const;
    void setIsPayUser();
    int getBackgroundIndex() const;
    void setBackgroundIndex(int index);

    std::string getIconPicPath() const;
    std::string getDisplayLevelString(int level, bool isShort) const;
    int getLevelRoleID(int level) const;

    // Fixed in this build.
    bool isBranchLevel(int) const { return false; }
    int getAbsoluteLevel(int level) const { return level; }
    int getDisplayLevel(int level) const { return level; }
    int getLevelDifficulty(int) const { return 0; }
    int getCurrentBlocker() const { return 0; }
    void setCurrentBlocker(int) {}
    int getUserType() const { return 3; }
    void check() {}
    static int getLevelStarKey(int level) { return KeyLevelStarBase + level % 10000; }
    static int getLevelScoreKey(int level) { return KeyLevelScoreBase + level % 10000; }

private:
    void addMissingRecords();
    int number(int key) const;
    int amount(int key) const; // of what the player has or has won: such that sums are safe
    void store(int key, const std::string &text, bool save, const char *event = nullptr);
    // What the three kinds of countable goods have in common.
    struct Stock {
        int keyBase, limitedType;
        const char *event;
        int (*propertyId)(int id);
    };
    static const Stock Powers, Potions, MapPowers;
    void setCount(const Stock &stock, int id, int count);
    int countWithLimited(const Stock &stock, int id) const;
    bool spend(const Stock &stock, int id, int count);

    RefPtr<EncryptedDict> record_;
    mutable std::optional<std::vector<int>> levelRoles_;
};
