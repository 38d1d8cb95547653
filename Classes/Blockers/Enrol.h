#pragma once

void enrolBlockers();

// Its folders, each with an Enrol.cpp of its own.
void enrolLayers();   // one cell, some layers: each hit takes one
void enrolBubbles();  // bubble gum, wrapped pieces, soap bubbles, chains
void enrolCovers();   // clouds and cherries over other items, jelly, mirrors, ropes, crystals
void enrolFlowers();  // large and colour-changing flowers, pumpkin pots
void enrolEmitters(); // generators, candy bags and vortices, which throw pieces
void enrolBaskets();  // baskets, cups and trees, which fill or ripen
void enrolBuried();   // what lies below the pieces or walks among them: treasures, tickets, jam, gingerbread men, hats
void enrolDormant();  // kinds that no level has yet
