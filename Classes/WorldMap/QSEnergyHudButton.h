#pragma once

#include "WorldMap/QSHudButton.h"

// Energy, and how long until the next point or the end of endless energy.
class QSEnergyHudButton : public QSHudButton {
public:
    static QSEnergyHudButton *create() { return createRef<QSEnergyHudButton>(); }
    bool init();
    void updateContent() override;
    void onEnergyButtonPressed(Ref *);
    void onInfiniteEnergyTime(Ref *on);
    void onRestTimeUpdated(Ref *seconds);

    void setFullEnergy();
    void setInfiniteEnergy();
    void setAutoFillEnergy();

private:
    void chooseLook(int energy, bool infinite);
    void setLook(bool showTime, bool infinite);
    Label *full_ = nullptr, *count_ = nullptr; // in the picture; on the icon
};
