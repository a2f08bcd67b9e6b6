#pragma once

#include "data/CosmoType.hpp"

#include <cstdint>

/// What kind of action a side performs, and how it turned out.
class ConditionFlag {
public:
    enum Bit : std::uint64_t {
        ChargeSkill = 1, // set exactly when one of the next three is
        ChargeSkillA = 1 << 1,
        ChargeSkillB = 1 << 2,
        ChargeSkillC = 1 << 3,
        ChargeSkillLv1 = 1 << 5, // used with one cosmo, and so on
        ChargeSkillLv6 = 1 << 10,
        ChargeSkillSSA = 1 << 11, // with seven
        AttackHit = 1 << 16,
        Charge = 1 << 20,
        ChangeChara = 1 << 30,
        General = 1ULL << 42,
        Counter = 1ULL << 44,
        Armor = 1ULL << 45, // it strikes, whatever strikes it
        Advantage = 1ULL << 46,
        Disadvantage = 1ULL << 47,
        Critical = 1ULL << 48,
        Dodge = 1ULL << 49 // set for the side that dodged
    };

    ConditionFlag(std::uint64_t value = 0)
        : flagValue((value & ~std::uint64_t(ChargeSkill)) |
                    ((value & (ChargeSkillA | ChargeSkillB | ChargeSkillC)) ? ChargeSkill : 0)) {}
    operator std::uint64_t() const { return flagValue; }

    bool Has(Bit bit) const { return flagValue & bit; }
    void Add(Bit bit) { *this = flagValue | bit; }

    /// The cosmos spent; 8 when the flag doesn't tell.
    int ToCosmo() const {
        int cosmo = 1;
        while (cosmo < 8 && !(flagValue & (std::uint64_t(ChargeSkillLv1) << (cosmo - 1))))
            cosmo++;
        return cosmo;
    }
    CosmoType ToChargeSkill() const {
        return Has(ChargeSkillA)   ? CosmoType::A
               : Has(ChargeSkillB) ? CosmoType::B
               : Has(ChargeSkillC) ? CosmoType::C
                                   : CosmoType::None;
    }
    static ConditionFlag OfCosmo(int cosmo) {
        return cosmo >= 1 && cosmo <= 7 ? std::uint64_t(ChargeSkillLv1) << (cosmo - 1) : 0;
    }

private:
    std::uint64_t flagValue;
};
