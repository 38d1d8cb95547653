#pragma once

// Fills in this package's rows of the lower packages' tables.
void enrolProgress();

// Its folders, each in an Enrol.cpp of its own or beside its only class.
void enrolEnergy();
void enrolSettings();
void enrolFriends();
void enrolLevelResults();
void enrolFirstLevels();
void enrolWheel();
void enrolMissions();
void enrolLevelChest();
void enrolOwedGoods();
void enrolGiftBox();
void enrolWinStreak();
void enrolCheckIn();
void enrolOnlineReward();
