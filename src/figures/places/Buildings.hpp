#pragma once

#include "figures/places/Site.hpp"

// All stand around the origin, or behind it, and show their front to the first player.

struct House {
    float wide, high, deep; // wide and deep: half of it
    Color wall, roof;
    bool isLit = false;   // somebody is at home
    bool isPlain = false; // for one that is seen from afar
};
void AddHouse(Site& site, const House& house);
/// A house in a row: the next wall and the next roof of a coloured town.
House TownHouse(int number, float high);
/// A row of them, whose fronts look to the left of the way.
struct Street {
    Vector3 from, to;
    bool isLit = false, isPlain = true;
    float dusk = 0; // how much their colours have gone over to the shade
};
void AddStreet(Site& site, const Street& street);

void AddDoor(Site& site, Vector3 at, Color color, float wide, float high, bool isPlain = false);
/// A roof over a wall, its ridge along x.
struct Roof {
    Vector3 at;
    float wide, deep, rise; // wide and deep: half of it
    Color color;
    int rows = 5; // of tiles
};
void AddRoof(Site& site, const Roof& roof);

void AddBarn(Site& site);

struct Mill {
    Color wall, roof;
    float turn;         // of its sails
    bool isOld = false; // its sails are torn
};
void AddMill(Site& site, const Mill& mill);
